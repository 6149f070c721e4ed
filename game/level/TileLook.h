// Gives a stone or a low block one of the looks of its world. The same position always gets the
// same look.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"

class TileLook : public Component {
public:
    // The current world, such as "Snow": from the level's weather ("SNOW_DUSKRAIN"), or else from
    // the scene's name.
    static std::string World();

protected:
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::map<std::string, std::vector<Template<>>> looks;  // by world; "" is for all others
};

// How a stone or a low block looks: one of the things that its world has, always the same one at
// the same place.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"

class TileLook : public Component {
public:
    // "Snow": by the level's weather, "SNOW_DUSKRAIN"; without one by the scene's name.
    static std::string World();

protected:
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::map<std::string, std::vector<Template<>>> looks;  // by world; "" is for all others
};

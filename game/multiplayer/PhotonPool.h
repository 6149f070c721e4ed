// The templates from which shared objects can be created by name on every client: the enemies of
// the run's levels, and any templates that these refer to. A PhotonPool component lists what else a
// level needs.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class PhotonPool : public Component {
public:
    static void RegisterTemplate(Template<> prefab);
    static Template<> Find(const std::string& name);  // logs an error if the name is unknown

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    std::vector<Template<>> _prefabs;
};

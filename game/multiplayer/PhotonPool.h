// Which templates the run's shared objects can be made from, on every client by their names: the
// enemies of its levels, and whoever comes out of them, because one of their templates names him. A
// PhotonPool lists what else a level needs.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class PhotonPool : public Component {
public:
    static void Know(Template<> prefab);
    static Template<> Find(const std::string& name);  // none, with an error, for an unknown name

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    std::vector<Template<>> _prefabs;
};

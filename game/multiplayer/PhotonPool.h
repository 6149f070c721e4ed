// Which templates the level's shared objects can be made from, on every client by their names. The
// level's first enemies are known anyway; a PhotonPool lists what they and their bosses bring.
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

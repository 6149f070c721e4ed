// The exit of a level: a volume behind the gate. When the hero walks in after the stage's end, the
// next level follows, or the victory after the last one.
#pragma once

#include "engine/Component.h"

class NextLevel : public Component {
public:
    Ref<Collider> volume;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    void OnSceneLoaded(const std::string& scene);

    bool isUsed = false;  // once a level, however long the hero stands in it
};

// Keeps the boss hunt shut until the player has beaten a first chapter.
#pragma once

#include "engine/Component.h"

class Animator;

class BossHuntUnlock : public Component {
public:
    static inline bool IsUnlocked = false;
    void DisableFlash();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine FadeFlash();

    Ref<SceneObject> _disabledButton;  // lies over the button
    Ref<Animator> _animator;
    Ref<SceneObject> Flash;
};

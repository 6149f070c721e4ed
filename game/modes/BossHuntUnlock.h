// Keeps the boss hunt locked until the player has beaten the first chapter.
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

    Ref<SceneObject> _disabledButton;  // covers the button
    Ref<Animator> _animator;
    Ref<SceneObject> Flash;
};

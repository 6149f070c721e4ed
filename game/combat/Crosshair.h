// The ring around the feet of the hero's target.
#pragma once

#include "engine/Component.h"

class Animator;

class Crosshair : public Component {
public:
    void Activate();  // at most one is shown
    static void Deactivate();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Hide();

    static inline std::vector<Ref<Crosshair>> lastActive;
    Ref<Animator> anim;
    Ref<SceneObject> crosshair;
    bool isActive = false;
};

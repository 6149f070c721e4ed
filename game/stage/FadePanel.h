// The black panel between two scenes. Its animation calls back when the screen is black, and the
// panel decides what loads next; while the stage is paused it waits.
#pragma once

#include "engine/Component.h"

class Animator;

class FadePanel : public Component {
public:
    Ref<Animator> AnimatorComponent;

    // Called by the animation.
    void LoadLevelEvent();
    void PauseFadeInMultiplayer();  // the screen begins to clear
    void EnablePlayerFlash();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    void OnSceneLoaded(const std::string& scene);
    void LoadNextScene();

    bool _isBeingPaused = false;  // black, and waits for the stage to go on
};

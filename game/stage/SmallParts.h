// Small helpers of stage scenes.
#pragma once

#include "engine/Component.h"

// Lays the camera of its object over every new scene's main camera.
class OverlayUICamera : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnSceneLoaded(const std::string& scene);
};

// Canvases follow the width of narrow screens and the height of the others.
class ScalerModifier : public Component {
protected:
    void OnFrame() override;
};

// Takes its object away after a time that stands still while the stage is paused.
class DestroyObjectOverTime : public Component {
public:
    float TimeForDestroy = 1;

protected:
    void OnFrame() override;
};

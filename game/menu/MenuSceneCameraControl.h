// The menu's cameras: one for the home page's map, one for the interface above it, and one in
// between for the background that covers the map on all other pages.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class Camera;
class CanvasGroup;

class MenuCamera : public Component {
public:
    MenuCameraType CameraType = MenuCameraType::UI;
    Ref<Camera> CameraComponent;

    virtual void EnableCamera();
    virtual void DisableCamera();

protected:
    void OnCreate() override;
};

// Fades in and out, and disables the camera that it covers.
class BackgroundCamera : public MenuCamera {
public:
    void EnableCamera() override;
    void DisableCamera() override { _isEnabled = false; }

protected:
    void OnFrame() override;

private:
    Ref<CanvasGroup> _background;
    Ref<MenuCamera> covered;
    float _fadeSpeed = 5;  // opacity per second
    bool _isEnabled = false;
};

// Switches the cameras when the page changes.
class MenuSceneCameraControl : public Component {
public:
    static inline Ref<MenuSceneCameraControl> Instance;

    void SetCameraActive(MenuCameraType menuCameraType, bool enabled);
    Camera* GetCamera(MenuCameraType menuCameraType) const;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void ScreenChanged(SceneObject* newScreen);
};

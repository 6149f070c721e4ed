#include "game/menu/MenuSceneCameraControl.h"

#include "engine/Clock.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/rendering/Camera.h"
#include "game/services/InGameEvents.h"

DESCRIBE(MenuCamera, Component, CameraType)
DESCRIBE(BackgroundCamera, MenuCamera, _background, covered, _fadeSpeed)
DESCRIBE(MenuSceneCameraControl, Component)

void MenuCamera::OnCreate() {
    CameraComponent = object->Get<Camera>();
}
void MenuCamera::EnableCamera() {
    CameraComponent->SetEnabled(true);
}
void MenuCamera::DisableCamera() {
    CameraComponent->SetEnabled(false);
}

void BackgroundCamera::EnableCamera() {
    MenuCamera::EnableCamera();
    _isEnabled = true;
}

// If reversed during a fade, it continues from the current opacity.
void BackgroundCamera::OnFrame() {
    float wanted = _isEnabled ? 1 : 0;
    _background->opacity = MoveTowards(_background->opacity, wanted, _fadeSpeed * FrameTime());
    if (_background->opacity == 0) MenuCamera::DisableCamera();
    if (_background->opacity == 1) covered->DisableCamera();
}

void MenuSceneCameraControl::OnCreate() {
    if (!Instance) Instance = this;
}
void MenuSceneCameraControl::OnEnable() {
    InGameEvents::OnCurrentlyActiveScreenChanged.Add(this, &MenuSceneCameraControl::ScreenChanged);
}
void MenuSceneCameraControl::OnDisable() {
    InGameEvents::OnCurrentlyActiveScreenChanged.Remove(this,
                                                        &MenuSceneCameraControl::ScreenChanged);
}

static MenuCamera* Find(MenuCameraType type) {
    for (MenuCamera* camera : Scenes::FindAll<MenuCamera>())
        if (camera->CameraType == type) return camera;
    return nullptr;
}

Camera* MenuSceneCameraControl::GetCamera(MenuCameraType menuCameraType) const {
    MenuCamera* camera = Find(menuCameraType);
    return camera ? camera->CameraComponent.Get() : nullptr;
}

void MenuSceneCameraControl::SetCameraActive(MenuCameraType menuCameraType, bool enabled) {
    if (MenuCamera* camera = Find(menuCameraType))
        enabled ? camera->EnableCamera() : camera->DisableCamera();
}

void MenuSceneCameraControl::ScreenChanged(SceneObject* newScreen) {
    bool isHome = newScreen->name == "WorldScreen";
    if (isHome) SetCameraActive(MenuCameraType::MAP, true);
    SetCameraActive(MenuCameraType::UI, true);
    SetCameraActive(MenuCameraType::BACKGROUND, !isHome);
}

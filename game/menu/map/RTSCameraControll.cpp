#include "game/menu/map/RTSCameraControll.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Recognizers.h"
#include "engine/canvas/Touches.h"
#include "engine/physics/Physics.h"
#include "engine/rendering/Camera.h"
#include "game/GameSettings.h"
#include "game/menu/MenuSceneCameraControl.h"
#include "game/menu/ScreenScroll.h"
#include "game/menu/map/StageOnMap.h"

DESCRIBE(RTSCameraControll, Component, _sensitivity, _sensitivityMultiplier, _decreaseFactorValue,
         _lerpValue, _clampLerpValue, _locateCharacterLerpSpeed, _X_ClampAxis, _Z_ClampAxis,
         _X_ClampExtrimeAxis, _Z_ClampExtrimeAxis, _worldsPosition, _mapCamera)
DESCRIBE_MORE(RTSCameraControll, returnButton, LocateCharacterOnMap)

static float Clamp(float value, Vector2 bounds) {
    return std::clamp(value, bounds.x, bounds.y);
}

void RTSCameraControll::OnCreate() {
    object->Get<DragRecognizer>()->dragged.Add(this, &RTSCameraControll::OnDrag);
    object->Get<TapRecognizer>()->tapped.Add(this, &RTSCameraControll::OnTap);
    auto* finger = object->Get<FingerRecognizer>();
    finger->fingerDown.Add(this, &RTSCameraControll::OnFingerDown);
    finger->fingerUp.Add(this, &RTSCameraControll::OnFingerUp);
}

void RTSCameraControll::OnFirstFrame() {
    _cameraOffset = object->Position() - _worldsPosition.at(0)->object->Position();
    MoveTo(SelectedStageViewpoint().x, SelectedStageViewpoint().z);
}

Vector3 RTSCameraControll::SelectedStageViewpoint() const {
    Vector3 position = GameSettings::SelectedStagePos + _cameraOffset;
    return {Clamp(position.x, _X_ClampAxis), position.y, Clamp(position.z, _Z_ClampAxis)};
}

void RTSCameraControll::MoveTo(float x, float z) {
    object->SetPosition({x, object->Position().y, z});
}

bool RTSCameraControll::IsMapInUse() {
    return ScreenScroll::Instance->GetCurrentlyActiveScreen()->name == "WorldScreen" &&
           !GameSettings::DisableMapDragAndTap;
}

// ---- Fingers ----

void RTSCameraControll::OnFingerDown() {
    _dragEnded = false;
    if (IsMapInUse()) _locateCharacterOnMap = false;
    _currentDeltaPos = {};
}

void RTSCameraControll::OnFingerUp() {
    _dragEnded = true;
    _prevX = object->Position().x, _prevZ = object->Position().z;
    onX.factor = onZ.factor = 1;
}

// A drag that starts at an edge may pull past it.
void RTSCameraControll::ChooseBounds(Vector2 move) {
    current_clampX = _X_ClampAxis, current_clampZ = _Z_ClampAxis;
    auto widen = [](float position, Vector2& bounds, Vector2 extreme) {
        if (position <= bounds.x)
            bounds.x = extreme.x;
        else if (position >= bounds.y)
            bounds.y = extreme.y;
    };
    float absX = std::abs(move.x), absY = std::abs(move.y);
    if (absX >= 2 * absY) widen(object->Position().x, current_clampX, _X_ClampExtrimeAxis);
    if (absY >= 2 * absX) widen(object->Position().z, current_clampZ, _Z_ClampExtrimeAxis);
}

void RTSCameraControll::Resistance::Pull(float position, Vector2 bounds, float move, float growth) {
    float outward = position < bounds.x - 0.01f ? 1.0f : position > bounds.y + 0.01f ? -1.0f : 0.0f;
    if (outward == 0) {
        factor = lowest = 1;
        return;
    }
    if (move * outward > 0) factor = std::min(factor, lowest);
    factor = std::max(factor - growth * move * outward, 0.0f);
    if (factor == 0 || (factor < 1 && move * outward >= 0)) return;
    lowest = std::min(lowest, factor);
    factor = 1;
}

void RTSCameraControll::OnDrag(const DragGesture& drag) {
    if (drag.phase == DragPhase::Started) {
        onX.factor = onZ.factor = 1;
        ChooseBounds(drag.move);
    }
    if (drag.move != Vector2{} && IsMapInUse()) {
        Vector3 at = object->Position();
        float growth = _decreaseFactorValue * FrameTime();
        onX.Pull(at.x, _X_ClampAxis, drag.move.x, growth);
        onZ.Pull(at.z, _Z_ClampAxis, drag.move.y, growth);
        _currentDeltaPos = drag.move * _sensitivity;
        if (drag.phase == DragPhase::Updated) {
            float scale = Clamp01(FrameTime() * _sensitivity) * _sensitivityMultiplier;
            at.x -= scale / Screen::Height() * onX.factor * drag.move.x;
            at.z -= scale / Screen::Width * onZ.factor * drag.move.y;
        }
        MoveTo(Clamp(at.x, current_clampX), Clamp(at.z, current_clampZ));
    }
    if (drag.phase == DragPhase::Ended) onX.factor = onZ.factor = 1;
}

// UI elements under the finger take the tap.
void RTSCameraControll::OnTap(Vector2 position) {
    if (!IsMapInUse() || !Touches::ElementsAt(position).empty()) return;
    const Camera& camera = *_mapCamera->CameraComponent;
    Vector3 from = camera.FromScreen({position.x, position.y, camera.nearClip});
    Vector3 to = camera.FromScreen({position.x, position.y, camera.farClip});
    auto hit = Physics::Raycast(from, to - from, Distance(from, to));
    if (!hit) return;
    if (auto* stage = hit->collider->object->Get<StageOnMap>()) stage->OnStageClicked();
}

// ---- Automatic movement ----

void RTSCameraControll::LocateCharacterOnMap() {
    _locateCharacterOnMap = true;
    StartRoutine(BlockDragForOneFrame());
}

// The tap that triggered this must neither drag the map nor stop the movement.
Routine RTSCameraControll::BlockDragForOneFrame() {
    GameSettings::DisableMapDragAndTap.Hold(this);
    co_await NextFrame();
    GameSettings::DisableMapDragAndTap.LetGo(this);
}

void RTSCameraControll::OnFrame() {
    if (_locateCharacterOnMap) {
        Vector3 at = Lerp(object->Position(), SelectedStageViewpoint(),
                          _locateCharacterLerpSpeed * FrameTime());
        MoveTo(at.x, at.z);
    }
    if (_dragEnded) Glide();
    UpdateReturnButton();
}

void RTSCameraControll::UpdateReturnButton() {
    constexpr float Far = 5;
    bool isFar = std::abs(object->Position().z - SelectedStageViewpoint().z) > Far;
    if (!returnButton || returnButton->IsActiveSelf() == isFar) return;
    returnButton->SetActive(isFar);
    if (isFar) CanvasMotion::Grow(*returnButton);
}

// If it is past the edges on both axes, it springs back along z first, while x waits.
void RTSCameraControll::Glide() {
    Vector3 at = object->Position();
    float seconds = FrameTime(), reach = _sensitivityMultiplier * seconds;
    Vector2 next{Clamp(at.x - reach / Screen::Height() * _currentDeltaPos.x, _X_ClampAxis),
                 Clamp(at.z - reach / Screen::Width * _currentDeltaPos.y, _Z_ClampAxis)};
    auto springBack = [&](float& from, Vector2 bounds) {
        float end = Clamp(from, bounds);
        from = Lerp(from, end, seconds * _clampLerpValue);
        if (std::abs(from - end) < 0.001f) from = end;
        return from;
    };
    if (at.x != Clamp(at.x, _X_ClampAxis)) next = {springBack(_prevX, _X_ClampAxis), at.z};
    if (at.z != Clamp(at.z, _Z_ClampAxis)) next = {at.x, springBack(_prevZ, _Z_ClampAxis)};
    MoveTo(next.x, next.y);
    _currentDeltaPos = Lerp(_currentDeltaPos, {}, seconds * _lerpValue);
}

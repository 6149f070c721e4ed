#include "game/menu/map/MapCameraMove.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Recognizers.h"
#include "engine/rendering/Drawable.h"
#include "game/menu/map/PlanetSystemControler.h"

DESCRIBE(MapCameraMove, Component, _maxSpeed, _offsetLerpFactor, _slowSpeed, _targetToFollow,
         _offsetFromTarget, _spaceBackgroundMesh, _backgroundColorOffset, _colorChangeOffset)

static constexpr float MinZ = -10, Border = 5;  // can be dragged this far past each end

void MapCameraMove::OnCreate() {
    object->Get<DragRecognizer>()->dragged.Add(this, &MapCameraMove::OnDrag);
}

void MapCameraMove::OnFirstFrame() {
    _currentOffsetLerpFactor = _offsetLerpFactor;
    if (auto* map = PlanetSystemControler::Instance.Get())
        _maxCameraMoveForward = std::max(map->PlanetDistance * float(map->NumOfPlanets - 1), 0.0f);
    MoveTo(_targetToFollow->Position().z - _offsetFromTarget);
    _prevZ = object->Position().z;
}

void MapCameraMove::MoveTo(float z) {
    object->SetPosition({object->Position().x, object->Position().y, z});
}
float MapCameraMove::ClampToMap(float z) const {
    return std::clamp(z, MinZ, _maxCameraMoveForward);
}

bool MapCameraMove::IsMovedByHand() const {
    auto* map = PlanetSystemControler::Instance.Get();
    return !map || !map->AutoCameraMovement;
}

void MapCameraMove::OnFrame() {
    if (IsMovedByHand())
        FollowFinger();
    else
        MoveTo(_targetToFollow->Position().z - _offsetFromTarget);
    if (std::abs(object->Position().z - _prevZ) <= 1) return;
    SetBackGroundColor();
    _prevZ = object->Position().z;
}

void MapCameraMove::FollowFinger() {
    Vector3 at = object->Position();
    const Touch* finger = Input::Pointer();
    if (finger && finger->isOver) {
        _smoothVectorPos = {at.x, at.y, at.z - _prevDeltaY * _offsetLerpFactor};
        _smoothMovement = true;
        _reachBorder = false;
        _currentOffsetLerpFactor = _offsetLerpFactor;
    } else if (finger && finger->isNew) {
        _smoothMovement = false;
        _prevDeltaY = 0;
    }
    at.z = ClampToMap(at.z);
    if (at.z < -Border)
        _smoothVectorPos = {at.x, at.y, -Border};
    else if (at.z > _maxCameraMoveForward - Border)
        _smoothVectorPos = {at.x, at.y, _maxCameraMoveForward - Border};
    if (_smoothMovement) at = Lerp(at, _smoothVectorPos, _slowSpeed * FrameTime());
    object->SetPosition(at);
    if (_reachBorder && _currentOffsetLerpFactor > 0)
        _currentOffsetLerpFactor -= 0.1f * FrameTime();
}

void MapCameraMove::OnDrag(const DragGesture& drag) {
    if (!PlanetSystemControler::Instance || !IsMovedByHand()) return;
    float z = object->Position().z, move = std::clamp(drag.move.y, -_maxSpeed, _maxSpeed);
    bool isPastStart = z<-Border, isPastEnd = z> _maxCameraMoveForward - Border;
    if (move == 0)
        _reachBorder = false;
    else if (move == drag.move.y)
        _reachBorder = isPastStart || isPastEnd;
    else
        _reachBorder = move < 0 ? isPastEnd : isPastStart;
    float gain = _reachBorder ? _currentOffsetLerpFactor : _offsetLerpFactor;
    _prevDeltaY = move;
    MoveTo(ClampToMap(z - FrameTime() * gain * move));
}

// Each channel rises and falls in turn.
void MapCameraMove::SetBackGroundColor() {
    static constexpr const char* Name = "Color_969B96F8";
    Color color = _spaceBackgroundMesh->material.GetColor(Name);
    float* const channels[] = {&color.r, &color.g, &color.b};
    float& channel = *channels[int(_currentColor)];
    channel += _subColor ? -_colorChangeOffset : _colorChangeOffset;
    bool isOver = _subColor ? channel * 255 <= _backgroundColorOffset.x
                            : channel * 255 >= _backgroundColorOffset.y;
    _spaceBackgroundMesh->material.SetColor(Name, color);
    if (!isOver) return;
    _subColor = !_subColor;
    _currentColor = NextColor((int(_currentColor) + 1) % 3);
}

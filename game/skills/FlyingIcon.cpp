#include "game/skills/FlyingIcon.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/services/ScreenControl.h"

DESCRIBE(FlyingIcon, Component, _moveSpeed)

void FlyingIcon::OnCreate() {
    _homeParent = object->Parent();
    _homePosition = object->LocalPosition();
}

// Moves above everything else on the screen.
void FlyingIcon::FlyTo(const SceneObject& target) {
    object->SetParent(object->GetInParents<CustomScreen>()->object);
    _targetPosition = target.Position();
    _moveStarted = true;
}

void FlyingIcon::GoHome() {
    _moveStarted = false;
    object->SetParent(_homeParent.Get());
    object->SetLocalPosition(_homePosition);
}

void FlyingIcon::OnFrame() {
    if (!_moveStarted) return;
    object->SetPosition(MoveTowards(object->Position(), _targetPosition, _moveSpeed * FrameTime()));
    _moveStarted = object->Position() != _targetPosition;
}

#include "game/skills/encounters/SkillPickup.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/skills/NewLevelUpScreenMultiple.h"

DESCRIBE(SkillPickup, Encounter, _speed, _distanceToMove)

void SkillPickup::OnFirstFrame() {
    _startPosition = object->Position();
    _newPosition = _startPosition + Vector3::Up() * _distanceToMove;
}

void SkillPickup::OnFrame() {
    if (IsDone() && IsPlayerAvailable()) return object->Destroy();
    Vector3 position = MoveTowards(object->Position(), _newPosition, _speed * FrameTime());
    object->SetPosition(position);
    if (Distance(position, _newPosition) > 0.1f) return;
    bool isUp = _newPosition != _startPosition;
    _newPosition = isUp ? _startPosition : position + Vector3::Up() * _distanceToMove;
}

void SkillPickup::OnTouched() {
    NewLevelUpScreenMultiple::Open();
    isOpened = true;
}

bool SkillPickup::IsDone() const {
    return isOpened && !NewLevelUpScreenMultiple::Instance->IsScreenActive;
}

#include "game/skills/encounters/Encounter.h"

#include "engine/Describe.h"
#include "game/combat/OwningPlayer.h"
#include "game/services/ScreenControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(Encounter, Component)

bool Encounter::CanBeTouchedBy(const Collider& other) const {
    return IsHero(other);
}

bool Encounter::IsPlayerAvailable() {
    bool isAsked = ScreenControl::Instance && ScreenControl::Instance->HasOpenQuestion();
    return !isAsked && !IsStagePaused();
}

bool Encounter::IsDone() const {
    return _triggered && IsPlayerAvailable();
}

void Encounter::OnTriggerStay(Collider* other) {
    if (_triggered || !CanBeTouchedBy(*other) || !IsPlayerAvailable()) return;
    _triggered = true;
    OnTouched();
}

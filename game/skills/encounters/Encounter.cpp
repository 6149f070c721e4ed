#include "game/skills/encounters/Encounter.h"

#include "engine/Describe.h"
#include "game/combat/PlayerBehind.h"
#include "game/services/ScreenControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(Encounter, Component)

bool Encounter::CanBeTouchedBy(const Collider& other) const {
    return IsHero(other);
}

bool Encounter::HasPlayerTime() {
    bool isAsked = ScreenControl::Instance && ScreenControl::Instance->IsPlayerAsked();
    return !isAsked && !IsStagePaused();
}

bool Encounter::IsDone() const {
    return _triggered && HasPlayerTime();
}

void Encounter::OnTriggerStay(Collider* other) {
    if (_triggered || !CanBeTouchedBy(*other) || !HasPlayerTime()) return;
    _triggered = true;
    OnTouched();
}

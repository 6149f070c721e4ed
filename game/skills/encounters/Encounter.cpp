#include "game/skills/encounters/Encounter.h"

#include "engine/Describe.h"
#include "game/combat/PlayerBehind.h"
#include "game/services/ScreenControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(Encounter, Component)

void Encounter::OnTriggerStay(Collider* other) {
    if (_triggered || !IsHero(*other) || IsStagePaused()) return;
    if (ScreenControl::Instance && ScreenControl::Instance->IsPlayerAsked()) return;
    _triggered = true;
    OnTouched();
}

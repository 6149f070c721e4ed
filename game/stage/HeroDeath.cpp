#include "engine/canvas/Joystick.h"
#include "game/combat/Player.h"
#include "game/platform/AnalyticsManager.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"

void GameControl::DoOnDeath() {
    Player* hero = Player::Instance.Get();
    if (!hero || hero->PlayerDied) return;
    if (Joystick) Joystick->Center();
    StartRoutine(FollowHeroDeath());
    hero->FallDown();
    AnalyticsManager::LogEvent("battle_die");
    hero->PlayerDied = true;
}

// Until somebody offers a revive, a death ends the run.
Routine GameControl::FollowHeroDeath() {
    co_await Seconds(3);
    co_await Until([stage = Ref(this)] { return !stage->IsPaused(); });
    if (SceneControl::Instance) SceneControl::Instance->StartFadeInAnim();
}

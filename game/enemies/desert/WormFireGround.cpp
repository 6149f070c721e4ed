#include "game/enemies/desert/WormFireGround.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerBehavior.h"
#include "game/enemies/core/WarnBot.h"
#include "game/stage/StagePause.h"

DESCRIBE(WormFireGround, Component, TimeToDisappear)

void WormFireGround::OnFirstFrame() {
    WarnBot(*object, "Ground");
}

void WormFireGround::OnFrame() {
    if (IsStagePaused()) return;
    TimeToDisappear -= FrameTime();
    if (TimeToDisappear <= 0) object->Destroy();
}

void WormFireGround::OnTriggerEnter(Collider* other) {
    if (PlayerBehavior* player = OwningPlayer(*other))
        player->OnTakeDamage(
            std::make_shared<PoisonDamage>(Parameters::DamagePerTickPoisonEnemy,
                                           Parameters::IntervalPoison, Parameters::DurationPoison),
            nullptr, true);
}

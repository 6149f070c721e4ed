#include "game/skills/PowerupEffects.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/navigation/Agent.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/rendering/Trail.h"
#include "game/combat/Player.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(GiantEffect, Component, effect, timeDelay, Speed, sizeFactor, shakeDelay, walkPuffDelay)
DESCRIBE(HasteEffect, Component, trail)

static bool IsHeroRunning() {
    Player* hero = Player::Instance.Get();
    return hero && hero->NavMesh && !IsStagePaused() && hero->NavMesh->velocity.Length() > 0.1f;
}

void GiantEffect::CheckContent(ContentReport& report) const {
    report.Check(Speed > 0 && sizeFactor > 0, "Speed and sizeFactor must be above 0");
}

void GiantEffect::Activate() {
    if (effect) effect->Play();
    StopAllRoutines();
    StartRoutine(Grow());
    StartRoutine(ShakeCamera());
    StartRoutine(Puff());
}

void GiantEffect::Deactivate() {
    StopAllRoutines();
    if (Player::Instance) Player::Instance->SetSize(1);
    if (effect) effect->Play();
    object->SetLocalScale(object->LocalScale() * 0.5f);
    object->DestroyAfter(1);
}

Routine GiantEffect::Grow() {
    co_await Seconds(timeDelay);
    for (float grown = 0; grown < 1; co_await NextFrame()) {
        grown += FrameTime() * Speed;
        if (Player::Instance) Player::Instance->SetSize(Lerp(1, sizeFactor, grown));
    }
}

Routine GiantEffect::ShakeCamera() {
    for (;; co_await NextFrame()) {
        if (!IsHeroRunning()) continue;
        ParticleManager::Instance->ActivateCameraShake({0.1f, 15});
        co_await Seconds(shakeDelay);
    }
}

// Alternates between the left and the right foot.
Routine GiantEffect::Puff() {
    for (float side = 0.2f;; co_await NextFrame()) {
        if (!IsHeroRunning()) continue;
        SceneObject& hero = *Player::Instance->object;
        Vector3 foot = hero.Position() + hero.Right() * side;
        ParticleManager::ShowAt("JumpLandPuff", foot.Flat(), 1);
        side = -side;
        co_await Seconds(walkPuffDelay);
    }
}

void HasteEffect::OnFrame() {
    trail->isEmitting = IsHeroRunning();
}

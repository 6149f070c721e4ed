#include "game/enemies/jungle/Skull.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/bot/FakeCoopPlayer.h"

DESCRIBE(Skull, ChasingEnemy, Wheels, WheelsRotateSpeed, TimeToBump, _particle, Clap)
DESCRIBE(SkullSplitter, Skull, SkullToInstantiate)

void Skull::OnFirstFrame() {
    ChasingEnemy::OnFirstFrame();
    _resetTimeToBump = TimeToBump;
    StartRoutine(PlaySmokeParticle());
    if (Player::Instance) BeginMoving(*Player::Instance->object);
}

Routine Skull::PlaySmokeParticle() {
    for (;;) {
        co_await Seconds(Chance().Range(2.0f, 4.0f));
        _particle->Play();
    }
}

void Skull::OnFrame() {
    ChasingEnemy::OnFrame();
    if (!IsAlive()) return;
    if (!IsHeld())
        Wheels->SetLocalRotation(Wheels->LocalRotation() *
                                 Quaternion::Euler(-WheelsRotateSpeed * FrameTime(), 0, 0));
    TimeToBump -= FrameTime();
    if (TimeToBump > 0) return;
    TimeToBump = _resetTimeToBump;
    animator->SetTrigger("Bump");
}

void Skull::Clap() {
    Sound::PlayOn("Dozer_Clap", object);
}

void Skull::SetTarget(SceneObject* target) {
    ChasingEnemy::SetTarget(target);
    FakeCoopPlayer* bot = FakeCoopPlayer::Instance.Get();
    if (bot && target == bot->object) WarnBot(*object, "Dozer_Collision", target);
}

void SkullSplitter::DoOnDeath() {
    for (float side : {0.2f, -0.2f})
        if (IsOwner())
            if (EnemyBehavior* half =
                    CreateEnemy(SkullToInstantiate, object->Position() + Vector3{side, 0, 0},
                                Quaternion::Euler(0, float(Chance().Range(0, 360)), 0)))
                JoinFight(*half, "JoinRemote");
    Skull::DoOnDeath();
}

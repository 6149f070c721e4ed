#include "game/bosses/city/Chapter_04BossFourShots.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerBehavior.h"
#include "game/enemies/core/Remains.h"

DESCRIBE(Ch_04EBossFourPlaneOneCornerBullet, StraightShot, MinSpeed, MaxSpeed)
DESCRIBE(Ch_04EBossFourPlaneTwoBullet, StraightShot, Smoothness)
DESCRIBE(Ch_04EBossFourPlaneOneDropedBullet, EnemyShot, Bomb, Puddle, Gravity)

void Ch_04EBossFourPlaneTwoBullet::SetPlayerDir(Vector3 target, float angle) {
    Vector3 direction = (target - object->Position()).Normalized();
    _finalDirToTargetPos = Quaternion::Euler(0, angle, 0) * direction;
    if (direction.Flat() != Vector3{})
        object->SetRotation(Quaternion::Look(_finalDirToTargetPos.Flat()));
}

void Ch_04EBossFourPlaneTwoBullet::Fly() {
    Vector3 direction =
        Lerp(object->Forward(), _finalDirToTargetPos, Clamp01(Smoothness * FrameTime()));
    object->SetRotation(Quaternion::Look(direction));
    StraightShot::Fly();
    if (object->Position().y > 0) return;
    ExplosionEffectForBullet();
    object->Destroy();
}

void Ch_04EBossFourPlaneOneDropedBullet::Fly() {
    if (_onGround) return;
    speed += Gravity * FrameTime();
    object->SetPosition(object->Position() - Vector3{0, speed * FrameTime(), 0});
    if (object->Position().y <= 0) Land();
}

void Ch_04EBossFourPlaneOneDropedBullet::Land() {
    _onGround = true;
    object->SetPosition(object->Position().Flat());
    Bomb->SetActive(false);
    Puddle->SetActive(true);
    object->Get<Sinking>()->SetEnabled(true);
}

void Ch_04EBossFourPlaneOneDropedBullet::OnTriggerEnter(Collider* other) {
    if (PlayerBehavior* player = OwningPlayer(*other))
        player->OnTakeDamage(
            std::make_shared<PoisonDamage>(Parameters::DamagePerTickPoisonEnemy,
                                           Parameters::IntervalPoison, Parameters::DurationPoison),
            nullptr, true);
}

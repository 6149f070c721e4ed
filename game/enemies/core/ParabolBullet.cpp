#include "game/enemies/core/ParabolBullet.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerBehavior.h"
#include "game/combat/PlayerBehind.h"
#include "game/enemies/core/WarnBot.h"
#include "game/level/FireGround.h"

DESCRIBE(ParabolBullet, LobbedShot, PoisonObject, _explosionEffect, IsBoomerEnemy,
         BoomerSprayingBullet, BoomerSprayedBulletSpawnPositions)

void ParabolBullet::OnFirstFrame() {
    LobbedShot::OnFirstFrame();
    if (LandingSound.empty() && ExplosionEffectName == "MortarImpact")
        LandingSound = "Zudir_explosion";
    if (LandingSound.empty() && ExplosionEffectName == "PoisonSplash")
        LandingSound = "Scorpion_Ground_Hit";
}

void ParabolBullet::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = PlayerBehind(*other);
    if (!player) return;
    std::shared_ptr<class Damage> hit = std::make_shared<RangedDamage>(Damage, Owner);
    if (PoisonObject)
        hit = std::make_shared<RangedPoisonDamage>(Damage, Parameters::DamagePerTickPoisonEnemy,
                                                   Parameters::IntervalPoison,
                                                   Parameters::DurationPoison);
    player->OnTakeDamage(hit, Owner, true);
    object->Destroy();
}

void ParabolBullet::Land() {
    if (PoisonObject) LeaveGround();
    if (_explosionEffect) {
        Create(_explosionEffect, object->Position().Flat() + Vector3{0, 0.01f, 0});
        Sound::Play("Scorpion_Ground_Hit");
    }
    if (IsBoomerEnemy) Burst();
    LobbedShot::Land();
}

void ParabolBullet::LeaveGround() const {
    SceneObject* ground = Create(PoisonObject, object->Position().Flat());
    FireGround* fire = ground ? ground->Get<FireGround>() : nullptr;
    if (!fire || !groundFire) return;
    fire->Duration = groundFire->Duration;
    fire->Ticks = groundFire->Ticks;
    fire->Damage = groundFire->Damage;
}

void ParabolBullet::Burst() {
    object->SetRotation({});  // the muzzles look level again
    for (Projectile* piece :
         BurstInto(BoomerSprayingBullet, BoomerSprayedBulletSpawnPositions, 0.5f)) {
        if (_damage) piece->SetDamage(*_damage);
        WarnBot(*piece->object, "Boomer_FourBullet");
    }
}

#include "game/enemies/core/ParabolBullet.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerBehavior.h"
#include "game/enemies/core/FireGround.h"
#include "game/enemies/core/WarnBot.h"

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
    if (PlayerBehavior* player = OwningPlayer(*other)) Strike(*player, bool(PoisonObject));
}

void ParabolBullet::Strike(PlayerBehavior& player, bool isPoisoned) {
    std::shared_ptr<class Damage> hit = std::make_shared<RangedDamage>(Damage, Owner);
    if (isPoisoned)
        hit = std::make_shared<RangedPoisonDamage>(Damage, Parameters::DamagePerTickPoisonEnemy,
                                                   Parameters::IntervalPoison,
                                                   Parameters::DurationPoison);
    player.OnTakeDamage(hit, Owner, true);
    object->Destroy();
}

void ParabolBullet::Land() {
    if (PoisonObject) SpawnGroundHazard(PoisonObject);
    if (_explosionEffect) {
        Create(_explosionEffect, object->Position().Flat() + Vector3{0, 0.01f, 0});
        Sound::Play("Scorpion_Ground_Hit");
    }
    if (IsBoomerEnemy) Burst();
    LobbedShot::Land();
}

void ParabolBullet::SpawnGroundHazard(const Template<>& ground) const {
    SceneObject* hazard = Create(ground, object->Position().Flat());
    FireGround* fire = hazard ? hazard->Get<FireGround>() : nullptr;
    if (!fire || !groundFire) return;
    fire->Duration = groundFire->Duration;
    fire->Ticks = groundFire->Ticks;
    fire->Damage = groundFire->Damage;
}

void ParabolBullet::Burst() {
    object->SetRotation({});  // so that the muzzles are level again
    for (Projectile* piece :
         BurstInto(BoomerSprayingBullet, BoomerSprayedBulletSpawnPositions, 0.5f)) {
        if (_damage) piece->SetDamage(*_damage);
        WarnBot(*piece->object, "Boomer_FourBullet");
    }
}

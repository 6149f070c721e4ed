#include "game/enemies/core/EnemyShot.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/PlayerBehavior.h"
#include "game/enemies/core/DangerSign.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE_ENUM(InPause, Vanish, Wait, GoOn)
DESCRIBE(EnemyShot, Projectile, InPause)
DESCRIBE(StraightShot, EnemyShot, Speed)
DESCRIBE(LobbedShot, EnemyShot, FiringAngle, Gravity, ExplosionEffectName, LandingSound, FacesWay,
         BodyToTurn, Sign)

void EnemyShot::OnFrame() {
    Projectile::OnFrame();
    if (!IsStagePaused() || InPause == ::InPause::GoOn) return Fly();
    if (InPause == ::InPause::Vanish && !IsPausedByButton()) object->Destroy();
}

float EnemyShot::SpeedFactor() {
    const GamesparksData::ABTestData& test = GamesparksData::ActiveABTest;
    return IsSignedIn() ? test.FactorOrOne(test.EnemyBulletSpeedMultiplier) : 1;
}

std::vector<Projectile*> ShootFrom(const Muzzles& muzzles, const Template<Projectile>& shot,
                                   const Ref<CharacterBehavior>& owner,
                                   std::optional<float> height) {
    std::vector<Projectile*> shots;
    for (const Ref<SceneObject>& muzzle : muzzles) {
        if (!muzzle) continue;
        Vector3 position = muzzle->Position();
        if (height) position.y = *height;
        Projectile* projectile = Create(shot, position, muzzle->Rotation());
        if (!projectile) break;
        if (owner) projectile->SetOwner(owner);
        shots.push_back(projectile);
    }
    return shots;
}

std::vector<Projectile*> EnemyShot::BurstInto(const Template<Projectile>& piece,
                                              const Muzzles& muzzles,
                                              std::optional<float> height) const {
    std::vector<Projectile*> pieces = ShootFrom(muzzles, piece, Owner, height);
    for (Projectile* projectile : pieces) projectile->SetDamage(Damage);
    return pieces;
}

void StraightShot::OnFirstFrame() {
    EnemyShot::OnFirstFrame();
    Speed *= SpeedFactor();
}

void StraightShot::Fly() {
    object->SetPosition(object->Position() + object->Forward() * (Speed * FrameTime()));
}

void LobbedShot::CheckContent(ContentReport& report) const {
    report.Check(FiringAngle > 0 && FiringAngle < 90 && Gravity > 0,
                 "FiringAngle must lie between 0 and 90, Gravity above 0");
    ParticleManager::CheckName(ExplosionEffectName, report);
    Projectile::CheckContent(report);
}

void LobbedShot::OnFirstFrame() {
    EnemyShot::OnFirstFrame();
    body = object->Get<class Body>();
    body->isKinematic = false;  // most other shots are kinematic
    flight.Launch(object->Position(), _dest, FiringAngle, Gravity);
    DangerSign::Lay(Sign, _dest, flight.Duration(), *object);
}

void LobbedShot::OnFrame() {
    EnemyShot::OnFrame();
    if (IsStagePaused()) body->velocity = {};
}

void LobbedShot::OnTriggerEnter(Collider* other) {
    constexpr float wallGraceTime = 0.1f;  // seconds to clear a wall right beside its thrower
    PlayerBehavior* player = OwningPlayer(*other);
    if (player) player->OnTakeDamage(std::make_shared<RangedDamage>(Damage, Owner), Owner, true);
    if (player || (flight.Elapsed() > wallGraceTime && IsWallOrDoor(*other))) LandOnce();
}

void LobbedShot::Fly() {
    if (object->Position().y <= 0 || !flight.Advance(*body)) return LandOnce();
    if (FacesWay)
        (BodyToTurn ? *BodyToTurn : *object).SetRotation(Quaternion::Look(body->velocity));
}

void LobbedShot::LandOnce() {
    if (!std::exchange(hasLanded, true)) Land();
}

void LobbedShot::Land() {
    Vector3 position = object->Position();
    position.y = std::max(position.y, 0.01f);
    if (!ExplosionEffectName.empty()) ParticleManager::ShowAt(ExplosionEffectName, position);
    if (!LandingSound.empty()) Sound::Play(LandingSound);
    object->Destroy();
}

#include "game/bosses/jungle/PlantBoss.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Remains.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"
#include "game/stage/PrefabManager.h"

DESCRIBE(PlantBossEnemy, NonMatrixMovingEnemies, DestroyedVersion, PlantBossBullet, BodyToRotate,
         FiveBulletsSpawnPos, SevenBulletsSpawnPos, SpawnPosForRandomBullets, NumberOfRandomBullets,
         TimeToShoot, DrawBreath)
MASTER_CALLS(PlantBossEnemy, ZudirBossSyncMove, SyncPlantBossAttacks)
DESCRIBE(PlantBossBullet, StraightShot, DecresseYPositionSpeed)

void PlantBossEnemy::CheckContent(ContentReport& report) const {
    report.Check(FiveBulletsSpawnPos.size() == 3 && SevenBulletsSpawnPos.size() == 5,
                 "FiveBulletsSpawnPos needs exactly 3 entries, SevenBulletsSpawnPos exactly 5");
    report.Check(NumberOfRandomBullets > 2, "NumberOfRandomBullets must be above 2");
}

void PlantBossEnemy::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    _timeLeft = TimeToShoot;
}

void PlantBossEnemy::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    if (_moveZudirOnSlaveSide && !IsOwner()) Move();
}

void PlantBossEnemy::SetTarget(SceneObject* target) {
    _targetPos = target->Position();
    _targetDirection = FlatDirection(BodyToRotate->Position(), _targetPos);
    SendToOthers("ZudirBossSyncMove", {_targetDirection, _rotationSpeed, _targetPos});
}

void PlantBossEnemy::ZudirBossSyncMove(Vector3 direction, float speed, Vector3 target) {
    _targetDirection = direction;
    _rotationSpeed = speed;
    _targetPos = target;
    _moveZudirOnSlaveSide = true;
}

// ---- Volleys ----

void PlantBossEnemy::StartAttack() {
    NonMatrixMovingEnemies::StartAttack();
    animator->SetInteger("Volley", int(AttackType) + 1);
}

void PlantBossEnemy::StopAttack() {
    NonMatrixMovingEnemies::StopAttack();
    animator->SetInteger("Volley", 0);
}

void PlantBossEnemy::DrawBreath() {
    Sound::Play("PlantEnemyBoss_Shoot");
}

void PlantBossEnemy::Attack() {
    if (AttackFinished || (_timeLeft -= FrameTime()) > 0) return;
    _timeLeft = TimeToShoot;
    AttackFinished = true;
    switch (AttackType) {
        case PlantBossAttackTypes::FiveBulletsAttack:
            return Share("SyncPlantBossAttacks", AimFlowers(FiveBulletsSpawnPos));
        case PlantBossAttackTypes::SevenBulletsAttack:
            return Share("SyncPlantBossAttacks", AimFlowers(SevenBulletsSpawnPos));
        case PlantBossAttackTypes::RandomBulletsAttack:
            return Share("SyncPlantBossAttacks", AimSpread());
    }
}

// Returns the flowers' angles, each varied a little.
Values PlantBossEnemy::AimFlowers(const Muzzles& flowers) const {
    Values angles;
    for (const Ref<SceneObject>& flower : flowers)
        angles.push_back(flower->LocalRotation().EulerAngles() +
                         Vector3{0, Chance().Range(-3.5f, 3.5f), 0});
    return angles;
}

// Returns the angles and position of each bullet: two fans, and a few in between.
Values PlantBossEnemy::AimSpread() const {
    Values poses;
    int third = NumberOfRandomBullets / 3;
    Vector3 angles = SpawnPosForRandomBullets->LocalRotation().EulerAngles();
    for (int i = 0; i < NumberOfRandomBullets; ++i) {
        if (i <= third)
            angles.y = Chance().Range(20.0f, 40.0f);
        else if (i < 2 * third - 1)
            angles.y = Chance().Range(-5.0f, 5.0f);
        else
            angles.y = Chance().Range(-40.0f, -20.0f);
        Vector3 place = SpawnPosForRandomBullets->LocalPosition();
        place.z = Chance().Range(0.35f, 1.2f);
        poses.insert(poses.end(), {angles, place});
    }
    return poses;
}

void PlantBossEnemy::SyncPlantBossAttacks(const Values& volley) {
    auto isVector = [](const Value& value) { return value.As<Vector3>() != nullptr; };
    bool isSpread = volley.size() == size_t(NumberOfRandomBullets) * 2;
    const Muzzles& flowers = volley.size() == 3 ? FiveBulletsSpawnPos : SevenBulletsSpawnPos;
    if (!std::ranges::all_of(volley, isVector) || (!isSpread && volley.size() != flowers.size()))
        return LogError("received an invalid volley of ", volley.size(), " values");
    animator->SetTrigger("Fire");
    Sound::Play("Lieutenant_Zudir_Shoot");
    if (!isSpread) {
        for (size_t i = 0; i < flowers.size(); ++i) {
            Fire(*flowers[i], *volley[i].As<Vector3>());
            SceneObject* flash = ParticleManager::ShowAt("TankShoot", flowers[i]->Position());
            if (flash) flash->SetRotation(flowers[i]->Rotation());
        }
        return;
    }
    Vector3 rest = SpawnPosForRandomBullets->LocalPosition();
    for (size_t i = 0; i < volley.size(); i += 2) {
        SpawnPosForRandomBullets->SetLocalPosition(*volley[i + 1].As<Vector3>());
        Fire(*SpawnPosForRandomBullets, *volley[i].As<Vector3>());
    }
    SpawnPosForRandomBullets->SetLocalPosition(rest);
}

void PlantBossEnemy::Fire(SceneObject& muzzle, Vector3 angles) {
    Quaternion rest = muzzle.LocalRotation();
    muzzle.SetLocalRotation(Quaternion::Euler(angles));
    Projectile* shot = PrefabManager::InstantiateProjectile(PlantBossBullet, muzzle.Position(),
                                                            muzzle.Rotation(), this);
    muzzle.SetLocalRotation(rest);
    auto* bullet = dynamic_cast<::PlantBossBullet*>(shot);
    if (!bullet) return;
    bullet->SetDistanceAndposition(Distance(_targetPos, object->Position()), object->Position());
    WarnBot(*bullet->object, "Shot");
}

void PlantBossBullet::Fly() {
    if (Distance(object->Position(), _enemyPosition) >= _distance)
        object->SetPosition(object->Position() - Vector3{0, DecresseYPositionSpeed, 0});
    StraightShot::Fly();
    if (object->Position().y < 0) object->Destroy();
}

void PlantBossEnemy::DoOnDeath() {
    if (SceneObject* wreck = LeaveWreck(*this, DestroyedVersion))
        wreck->Get<DestroyedBosses>()->SetTurretRotation(BodyToRotate->LocalRotation());
    NonMatrixMovingEnemies::DoOnDeath();
}

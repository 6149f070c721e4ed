#include "game/bosses/desert/QueenVezeBoss.h"

#include "engine/Clock.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Shooting.h"
#include "game/enemies/desert/SwarmEnemy.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"
#include "game/stage/Roster.h"

DESCRIBE(QueenVezeBoss, NonMatrixMovingEnemies, Swarm, QueenVezeBullet, Marker, BulletSpawnPos,
         CatapultPos, _SwarmParticle, SmoothSpeed, XSpawnPos, ZSpawnPos, TimeToStrike, BroodHealth,
         MaxSwarm)
MASTER_CALLS(QueenVezeBoss, SyncQueenBulletAttack, SyncQueenCorners, SyncQueenInstantiation)
DESCRIBE(QueenVezeBullet, StraightShot)

using enum QueenVezeAttackTypes;

void QueenVezeBoss::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    _queenVezeDir = object->Forward();
}

void QueenVezeBoss::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    if (IsAlive()) _SwarmParticle->SetRotation({});
}

void QueenVezeBoss::Move() {
    if (!_target) return;
    Vector3 targetDirection = FlatDirection(object->Position(), _target->Position());
    _queenVezeDir = Lerp(_queenVezeDir, targetDirection, Clamp01(SmoothSpeed * FrameTime()));
    object->SetPosition(object->Position() + _queenVezeDir * StepLength());
    TurnTowards(*object, _queenVezeDir, 180);
}

void QueenVezeBoss::StartAttack() {
    NonMatrixMovingEnemies::StartAttack();
    timeLeft = TimeToStrike;
    animator->SetBool("Swarm", AttackType != BulletAttack);
    if (AttackType == SpawnSwarmAttack) Share("SyncQueenCorners");
}

void QueenVezeBoss::Attack() {
    if ((timeLeft -= FrameTime()) > 0) return;
    StopAttack();
    switch (AttackType) {
        case BulletAttack:
            return Fire();
        case SwarmAttack:
            return FlingSwarm();
        case SpawnSwarmAttack:
            return SpawnSwarm();
    }
}

// ---- Five shots ----

void QueenVezeBoss::Fire() {
    Values positions, angles;
    for (const Ref<SceneObject>& muzzle : BulletSpawnPos) {
        positions.push_back(muzzle->Position());
        angles.push_back(muzzle->Rotation().EulerAngles());
    }
    Share("SyncQueenBulletAttack", {positions, angles});
}

void QueenVezeBoss::SyncQueenBulletAttack(const Values& positions, const Values& angles) {
    Sound::Play("Queen_Veze_Boss_Shoot_Bullet");
    for (size_t i = 0; i < std::min(positions.size(), angles.size()); ++i) {
        auto *position = positions[i].As<Vector3>(), *angle = angles[i].As<Vector3>();
        if (position && angle)
            Shoot(*this, QueenVezeBullet, *position, Quaternion::Euler(*angle),
                  {.threat = "QueenVezeBullet"});
    }
}

// ---- Her brood ----

bool QueenVezeBoss::HasFullBrood() const {
    auto isAlive = [](SwarmEnemy* veze) { return !veze->IsDead; };
    return std::ranges::count_if(Scenes::FindAll<SwarmEnemy>(), isAlive) >= MaxSwarm;
}

void QueenVezeBoss::FlingSwarm() {
    for (const Ref<SceneObject>& point : CatapultPos)
        if (auto* veze = dynamic_cast<SwarmEnemy*>(
                CreateEnemy(Swarm, point->Position().Flat(), point->Rotation())))
            veze->StartFollow(true);
    Share("SyncQueenInstantiation");
}

std::array<Vector3, 4> QueenVezeBoss::Corners() const {
    auto [from, to] = Arena(XSpawnPos, XSpawnPos, ZSpawnPos, ZSpawnPos);
    return {{{from.x, 0, to.z}, {to.x, 0, to.z}, {from.x, 0, from.z}, {to.x, 0, from.z}}};
}

void QueenVezeBoss::SyncQueenCorners() {
    for (Vector3 corner : Corners()) DangerSign::Lay(Marker, corner, TimeToStrike, *object);
}

void QueenVezeBoss::SpawnSwarm() {
    float nearEdge = Arena(ZSpawnPos).from.z;
    for (Vector3 corner : Corners()) {
        Quaternion inwards = Quaternion::Euler(0, corner.z > nearEdge ? 180 : 0, 0);
        if (auto* veze = dynamic_cast<SwarmEnemy*>(CreateEnemy(Swarm, corner, inwards)))
            veze->SetWaiting();
    }
    Share("SyncQueenInstantiation");
}

// Each client adds the newly spawned Veze to the fight by itself.
void QueenVezeBoss::SyncQueenInstantiation() {
    Sound::Play("Queen_Veze_Boss_Spawn_Veze");
    for (SwarmEnemy* veze : Scenes::FindAll<SwarmEnemy>()) {
        if (veze->IsDead || Roster::Present->EnemyDictionary.Has(veze->object)) continue;
        EnemyParameters& stats = *veze->Stats();
        stats.MaxHealth = stats.CurrentHP = int(float(stats.MaxHealth) * BroodHealth);
        JoinFight(*veze);
        ParticleManager::ShowAt("BallPuff", veze->object->Position());
    }
}

// Colonel Boomer, an airship. He lobs shells, crosses the arena laying a row of mines, and scatters
// others that burst into splinters.
#pragma once

#include <map>
#include <optional>

#include "engine/Template.h"
#include "game/Enumerations.h"
#include "game/combat/MatrixMovingEnemies.h"

class DestroyedBosses;
class DroppedMine;
class Projectile;

class BombermanBoss : public NonMatrixMovingEnemies {
public:
    bool AttackFinished = false;

    void SetTarget(SceneObject* target) override;
    void SetAttackType(BoomerBossAttackTypes attackType);
    void SetDestination(Vector3 destination) { _destination = destination; }
    bool HasArrived() const;
    // Returns where to start a row of mines that passes close to a player at `playerZ`, or none if
    // all such rows are already laid.
    std::optional<Vector3> ChooseLine(float playerZ) const;
    void Move() override;
    void Attack() override;
    void DoOnDeath() override;
    void RevEngines();  // called by an animation event as a row begins

    void SyncRotateCanon(int targetsView, float rotationSpeed);
    void SyncBoomerBossAttack(int attack, Vector3 position);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void FaceDestination();
    void AimCannon();
    void Lean();
    void FireVolley();
    void LayLine();
    void Scatter();
    void Finish();
    void Share(Vector3 position);
    void Fire(Vector3 position);
    void Drop(BoomerBossAttackTypes kind, Vector3 position);
    bool HasAllMines() const;  // counts only scattered mines, not those in rows
    bool IsFree(Vector3 position) const;
    std::vector<Vector3> MinePositions() const;

    Template<DestroyedBosses> DestroyedVersion;
    Template<Projectile> BombermanBossBullet;
    Template<DroppedMine> BlastMine, ShrapnelMine;
    Ref<SceneObject> BodyToLean, Cannon, BulletSpawnPosition, MineSpawnPos;
    int NumberOfBullets = 3, NumberOfShrapnelMines = 3, MaxNumberOfMines = 6;
    float TimeToCharge = 1.5f, TimeToShootBullets = 0.45f;  // seconds
    float TimeToOpen = 0.8f;  // seconds before the first mine can drop
    float TimeForNextShrapnelMine = 0.5f;
    float DistBetweenBlastMines = 1.6f, DistBetWeenLinesForBlastMines = 1.5f;
    float DistFromBlastMinePoint = 3;  // a row must pass the player closer than this
    float AngleOfParabolBullet = 60;
    float RotationSpeed = 160;  // degrees a second

    BoomerBossAttackTypes _attackType = BoomerBossAttackTypes::ThreeBulletsAttack;
    Ref<SceneObject> _target;
    Vector3 _destination, _previousPosition, _lastMine;
    float _timeLeft = 0;  // until the next shot or mine
    int _count = 0;       // how many so far in this attack
    float _bodyRotationZ = 0;
    std::map<BoomerBossAttackTypes, std::vector<Ref<DroppedMine>>> mines;
};

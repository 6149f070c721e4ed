// Zovaza: a barrel cactus with a staff. He cracks the ground open along three lines, leaps at a
// player and fires from his pot, or splits the ground towards a player again and again.
#pragma once

#include "engine/SceneObject.h"
#include "game/Enumerations.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/Leap.h"

class CrackControl;

class CactusBossBullet : public StraightShot {
public:
    float SpeedOne = 8;  // along the three lines
    float SpeedTwo = 6;  // for all other shots
};

class CactusBoss : public NonMatrixMovingEnemies {
public:
    CactusBossAttackTypes AttackType = CactusBossAttackTypes::LineAttack;
    bool AttackFinished = false;

    void SetTarget(SceneObject* target) override { _target = target; }
    bool Aim(float maxDegrees);  // turns to where the target is now; false without one
    void GoTo(Vector3 position);
    bool HasArrived() const;
    bool IsBusy() const { return leap.IsOn() || LineAttack; }
    void StartRotateForLineAttack() { Share("SyncLineTriggerAnim"); }
    void StartCharging() { Share("SyncZoVazaChargeShoot"); }

    void Move() override;
    void StartAttack() override;
    void Attack() override;

    void StartLineAttack();  // animation event: the staff hits the ground

    // Remote calls from the master client
    void SyncLineTriggerAnim();    // he raises his staff, and finally slams it down
    void SyncLineAttack();         // shows the three lines, which grow until the slam
    void SyncZoVazaChargeShoot();  // his staff begins to glow
    void SyncShotAttack(Vector3 position, Vector3 angles);
    void SyncZoVazaJumpIndicatorShow(bool rightAngle, Vector3 position);  // leaps there

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void PlayClip(const char* gesture, float startFraction = 0);
    void DrawLines();
    void EndLines();
    void Shoot(Vector3 position, Quaternion rotation, float ::CactusBossBullet::*speed);
    void UpdateLeap();
    Quaternion PotRotation() const { return Quaternion::Euler(0, _rightAngle ? 45 : 0, 0); }
    void Land();  // and fires all round

    Template<::CactusBossBullet> CactusBossBullet;
    Template<CrackControl> _crackPrefab;
    Template<DangerSign> JumpIndicator;
    Ref<SceneObject> MiddleLinePos, RightLinePos, LeftLinePos;  // each faces along its line
    std::vector<Ref<DangerSign>> Lines;                         // middle, right, left
    Muzzles DiagonalBullets;                                    // the spouts of his pot
    Ref<SceneObject> BodyToRotateAngle;                         // the pot
    float RotationSpeed = 300;                                  // degrees a second
    float LineZAxisSpeedUP = 0.5f;                              // units a frame
    float ResetTimerToSpawnBullets = 0.6f;                      // seconds between shots
    float Spread = 25;                                          // degrees to either side
    float Gravity = -20, Height = 3;

    Ref<SceneObject> _target;
    Vector3 _destination;
    bool LineAttack = false;  // the lines are visible
    float _linesZAxis = 0;    // their length
    float _timerToSpawnBullets = 0;
    bool _rightAngle = true;  // the pot is turned by 45 degrees; alternates with each jump
    Leap leap;
};

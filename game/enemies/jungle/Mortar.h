// Zudir: stays in place, turns to the closest player, tilts its barrel according to the distance
// and lobs a shell at where the player stood.
#pragma once

#include "engine/Template.h"
#include "game/enemies/core/Turret.h"

class Projectile;

class Mortar : public Turret {
public:
    Ref<SceneObject> Base, Cannon, BulletSpawnPosition;
    Template<Projectile> ParabolBulletPrefab;
    float minDistance = 2, maxDistance = 12;  // distances to the target
    float minAngle = 15, maxAngle = 45;       // the barrel's tilt at these distances, in degrees
    bool FinishRotation = false;              // of the barrel

    void SetTarget(SceneObject* target) override;
    // As a multiple of the remaining angle, per second.
    void SetBarellRotationSpeed(float speed) { _barellRotationSpeed = speed; }
    void CalculateAngle();
    void StartRotateBarell();
    void StopRotateBarell() { _isRotatingBarell = false; }

    void Attack() override;  // fires one shot
    void AttackMultiplayer(Vector3 destination, float angle, bool fireSide) override;

    void PlayLoadSound();  // called as the animation begins
    void SyncMortarRotateMovement(Vector3 direction, float speed);
    void SyncCanonMoveRPC(float angle, float speed);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;
    SceneObject& TurningPart() const override { return *Base; }

private:
    Routine FireLater();
    Routine KeepTurning();
    void TiltBarrel();

    Vector3 _destinationPosition;
    float _barellRotationSpeed = 5;
    float _canonRotationAngle = 0, angle = 0;  // target and current
    bool _isRotatingBarell = false;
    RoutineHandle updateMoveClient;
};

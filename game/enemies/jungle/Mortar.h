// Zudir: stands, turns to the closest player, tips its barrel by the distance and lobs a shell to
// where he stood.
#pragma once

#include "game/enemies/core/Turret.h"

class Projectile;

class Mortar : public Turret {
public:
    Ref<SceneObject> Base, Cannon, BulletSpawnPosition;
    Template<Projectile> ParabolBulletPrefab;
    float minDistance = 2, maxDistance = 12;  // of the target, for which the barrel ...
    float minAngle = 15, maxAngle = 45;       // ... tips this far, in degrees
    bool FinishRotation = false;              // of the barrel

    void SetTarget(SceneObject* target) override;
    // Part of the way that is left, a second.
    void SetBarellRotationSpeed(float speed) { _barellRotationSpeed = speed; }
    void CalculateAngle();
    void StartRotateBarell();
    void StopRotateBarell() { _isRotatingBarell = false; }

    void Attack() override;  // one shot
    void AttackMultiplayer(Vector3 destination, float angle, bool fireSide) override;

    void PlayLoadSound();  // as its clip begins
    void SyncMortarRotateMovement(Vector3 direction, float speed);
    void SyncCanonMoveRPC(float angle, float speed);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;
    SceneObject& TurningPart() const override { return *Base; }

private:
    Routine FireLater();
    Routine TurnMirror();
    void TipBarrel();

    Vector3 _destinationPosition;
    float _barellRotationSpeed = 5;
    float _canonRotationAngle = 0, angle = 0;  // wanted and now
    bool _isRotatingBarell = false;
    RoutineHandle updateMoveClient;
};

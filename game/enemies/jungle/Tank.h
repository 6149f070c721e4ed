// Rocky: drives to a tile, stops there and fires three bullets, from one gun and then the other.
#pragma once

#include "engine/Template.h"
#include "game/combat/MatrixMovingEnemies.h"

class Projectile;

class Tank : public MatrixMovingEnemies {
public:
    Ref<SceneObject> TopPart;  // turns to the target
    Ref<SceneObject> LeftSpawnPosition, RightSpawnPosition;
    Ref<SceneObject> BulletSpawnPosition;  // at the gun that fires next
    float RotationSpeed = 240;             // of the top part and of the hull, in degrees a second
    std::vector<float> VolleyAngles{-45, 0, 45};  // degrees from the direction of the target
    Template<Projectile> TankBullet;
    std::string BulletThreat = "Rocky_Bullet";  // key by which the bot partner is warned
    std::string ShotSound = "Rocky_shoot";
    Ref<SceneObject> Target;
    bool Spawnleft = false;       // true if the right gun fires next, so the left one after it
    bool OnceCanonAnim = false;   // a gun has begun to fire since this was cleared
    bool AttackFinished = false;  // the volley has been fired

    void PrepareVolley();
    void AttackTankAnimation();  // called by the animation when it fires

    void Attack() override;
    void AttackMultiplayer(Vector3 direction, float angle, bool fireSide) override;

    void SyncTopPartMovement(const std::string& tag);
    void DisableBoolVariabvle() { OnceCanonAnim = false; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void TurnTopPart();
    void UseGun(bool isRight);

    std::string _tagOfTargetToShoot;  // last one sent to the other clients
};

// Rocky: drives to a tile, stops there and fires three bullets, from one gun and then the other.
#pragma once

#include "engine/Template.h"
#include "game/combat/MatrixMovingEnemies.h"

class Projectile;

class Tank : public MatrixMovingEnemies {
public:
    Ref<SceneObject> TopPart;  // follows the target
    Ref<SceneObject> LeftSpawnPosition, RightSpawnPosition;
    Ref<SceneObject> BulletSpawnPosition;  // stands at the gun whose turn it is
    float RotationSpeed = 240;             // of the top part and of the hull, in degrees a second
    std::vector<float> VolleyAngles{-45, 0, 45};  // beside the line to the target
    Template<Projectile> TankBullet;
    std::string BulletThreat = "Rocky_Bullet";  // the bot partner's name for it
    std::string ShotSound = "Rocky_shoot";
    Ref<SceneObject> Target;
    bool Spawnleft = false;       // after the gun whose turn it is
    bool OnceCanonAnim = false;   // a gun has begun to fire since this was cleared
    bool AttackFinished = false;  // and has fired

    void PrepareVolley();
    void AttackTankAnimation();  // the clip's moment of fire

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

    std::string _tagOfTargetToShoot;  // as last told the other clients
};

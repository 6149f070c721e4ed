// Hopper: crouches, jumps to a tile some way off, and fires in all directions as it lands.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/Leap.h"

// A boss that hatches little Hoppers.
class HopperParent {
public:
    int CountOfLittleGrasshoppers = 0;  // alive

protected:
    virtual ~HopperParent() = default;
};

class Grasshopper : public MatrixMovingEnemies {
public:
    float Gravity = -20;  // sets the world's gravity, so must be the same for all jumping enemies
    float Height = 3;     // of its jump
    float PuffSize = 1;   // scale of the dust as it lands
    Muzzles SpawnPoints;
    Template<Projectile> GrasshopperBullet;
    std::string JumpSound = "Grasshopper_Jump", LandingSound = "Hopper_Landing",
                ShotSound = "Hopper_Shoot", ShotKey = "Hopper_Bullet";
    Template<class DangerSign> Marker;  // marks the landing point
    bool FinishedAnimation = false;     // of the crouch

    bool InAir() const { return leap.IsOn(); }
    void SetGrasshopperBossSC(Ref<HopperParent> parent);
    void SetTiles(int min, int max);  // how far it jumps
    void StartJumpAnim();
    void FinishedJumpAnimation() { FinishedAnimation = true; }  // called at the end of the crouch

    void Move() override;    // starts one jump
    void Attack() override;  // fires one volley
    void AttackMultiplayer(Vector3, float, bool) override;
    void DoOnDeath() override;

    void SuncStartJump();
    void SyncGrasshopperMove(Vector3 destination,
                             Vector3 facing);  // jumps there from its position on this client

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;
    virtual Vector3 ChooseDestination();  // destination of the next jump
    virtual void Land();

private:
    int _tilesToJumpMin = 2, _tilesToJumpMax = 4;
    Leap leap;
    Ref<HopperParent> _grasshopperBossSC;
};

class GrasshopperBullet : public StraightShot {
public:
    void SetSpeedForStrongerBossVersion(float percent) { Speed += Speed * percent / 100; }
};

// Hopper: crouches, jumps to a tile some way off, and fires all round as it lands.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/Leap.h"

// Whoever hatches little Hoppers.
class HopperParent {
public:
    int CountOfLittleGrasshoppers = 0;  // that live

protected:
    virtual ~HopperParent() = default;
};

class Grasshopper : public MatrixMovingEnemies {
public:
    float Gravity = -20;  // the world's, so the same for all who jump
    float Height = 3;     // of its jump
    Muzzles SpawnPoints;
    Template<Projectile> GrasshopperBullet;
    std::string JumpSound = "Grasshopper_Jump", LandingSound = "Hopper_Landing",
                ShotSound = "Hopper_Shoot", ShotKey = "Hopper_Bullet";
    Template<class DangerSign> Marker;  // on the place where it comes down
    bool FinishedAnimation = false;     // of the crouch

    bool InAir() const { return leap.IsOn(); }
    void SetGrasshopperBossSC(Ref<HopperParent> parent);
    void SetTiles(int min, int max);
    void StartJumpAnim();
    void FinishedJumpAnimation() { FinishedAnimation = true; }  // the end of that clip

    void Move() override;    // one jump
    void Attack() override;  // one volley
    void AttackMultiplayer(Vector3, float, bool) override;
    void DoOnDeath() override;

    void SuncStartJump();
    void SyncGrasshopperMove(Vector3 destination,
                             Vector3 facing);  // jumps there, from wherever it is seen

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;
    virtual Vector3 ChoosePlace();  // for the next jump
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

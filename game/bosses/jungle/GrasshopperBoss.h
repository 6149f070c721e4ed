// Major Hopper: leaps onto players he can see and fires in all directions as he lands, spins his
// drum for a series of shots, and lobs eggs that hatch into little Hoppers.
#pragma once

#include "game/enemies/jungle/Grasshopper.h"

class DestroyedBosses;
class SpawnLittleGrssshopper;

class GrasshopperBoss : public Grasshopper, public HopperParent {
public:
    Ref<SceneObject> BodyToRotate;
    int JumpCounter = 0;             // leaps since he last did something else
    bool ShootActionActive = false;  // a series of shots is running

    void SetTarget(SceneObject* target, float rotationSpeed);  // turns his upper body towards it
    void StartInstantiate(Vector3 place);                      // lays an egg
    void StartShoot(float rotationSpeed);  // fires a series while tracking his target
    void DoOnDeath() override;

    void SyncTarget(int targetsView, float rotationSpeed);
    void SyncBulletForInstantiate(Vector3 place);
    void SyncHopperBossShootChargeEffect();
    void SyncGrasshopperBossAtacks(int muzzle, float heading);

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;
    Vector3 ChooseDestination() override;
    void Land() override;

private:
    Routine FireSeries(float rotationSpeed);
    Routine LayEgg(Vector3 place);

    Template<DestroyedBosses> DestroyedVersion;
    Template<SpawnLittleGrssshopper> ObjectToInstantiateLittleGrasshopper;
    Muzzles RandomSpawnPositions;
    Ref<SceneObject> ShootEffectSpawnPos;
    float Timer = 0.35f;  // seconds between two shots of a series
    float _percent = 0;   // how much faster than usual his shots fly, in percent

    Ref<SceneObject> _target;
    float _rotationSpeed = 180;
};

// Shared with HopperBossForTrailer: one shot of a series, with its flash and sound, and the wreck.
Projectile* FireFromDrum(EnemyBehavior& hopper, const Template<Projectile>& bullet,
                         const Ref<SceneObject>& muzzle, const SceneObject& flashPlace);
void LeaveHopperWreck(const EnemyBehavior& hopper, const Template<DestroyedBosses>& wreck,
                      const SceneObject& upperBody);

// An egg that hatches where it lands.
class SpawnLittleGrssshopper : public Component {
public:
    void Throw(Vector3 place, GrasshopperBoss& boss);

protected:
    void OnFrame() override;

private:
    void Hatch();

    float RotateSpeed = 300;  // degrees a second
    Template<Grasshopper> LittleGrasshopper;
    Template<> DestroyedVersionEgg;
    Template<class DangerSign> Marker;

    Ref<HopperParent> _grasshopperBossSC;
    Vector3 _destination;
    ApexFlight flight;
};

// Captain Rocky, a hovering fortress. He fires volleys like Rocky, launches rockets through the
// door in his chest, and backs off to ram the place where a player stood.
#pragma once

#include "game/enemies/jungle/Tank.h"

class DestroyedBosses;
class HomingRocket;
class ParticleEffect;

class TankBoss : public Tank {
public:
    bool CanFireRocket = false;  // the door is open

    void MoveDoor(bool isOpening);
    void FireRocket() { CanFireRocket = true; }  // called by an animation event of the door
    void LaunchRocket();
    void ActivateThrusterEffect();
    void DoOnDeath() override;

    void SyncOpenCloseDoor(bool isOpening);
    void SyncRocket(int targetsView);

private:
    void Launch();

    Template<DestroyedBosses> DestroyedVersion;
    Template<HomingRocket> Rocket;
    Ref<SceneObject> RocketSpawnPos;
    Ref<SceneObject> ShownWay;                      // marks the path of his ram
    Ref<ParticleEffect> smokeThrust, smokeThrust2;  // steam until his ram is over
};

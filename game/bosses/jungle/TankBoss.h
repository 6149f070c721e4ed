// Captain Rocky, a hovering fortress. He fires all round like Rocky, lets rockets out through the
// door in his chest, and backs off to ram the place where a player stood.
#pragma once

#include "game/enemies/jungle/Tank.h"

class DestroyedBosses;
class HomingRocket;

class TankBoss : public Tank {
public:
    bool CanFireRocket = false;  // the door is open

    void MoveDoor(bool isOpening);
    void FireRocket() { CanFireRocket = true; }  // told by the door's clip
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
    Ref<SceneObject> ShownWay;  // which he is about to ram
};

// One strike of a StrikingEnemy, at the middle of a tile: its sign fills, rocks look out of the
// ground, break out and hurt whoever stands there, and sink back.
#pragma once

#include "game/combat/Projectile.h"
#include "game/enemies/core/RockAttack.h"

class StrikingEnemy;

class LightingSpawners : public Projectile, public RockSpawner {
public:
    float TimeToSpawnNext = 0.5f;  // until the next strike is asked for and the fuse burns
    Ref<SceneObject> Indicator;
    Ref<RockAttack> rockAttack;
    std::string BurstSound = "Pedestal_Meteors";

    void SetStormEnemySC(Ref<StrikingEnemy> priest) { _lightingEnemySC = priest; }
    void Burst();  // once

    void DestroyCollider() override;
    void DestroyGameObject() override { object->Destroy(); }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    Ref<StrikingEnemy> _lightingEnemySC;
    Ref<Collider> Col;               // on while the rocks break out
    float timer = 3;                 // the fuse
    bool _reachDestination = false;  // the next one has been asked for
    bool _isBombActive = false;      // has burst
};

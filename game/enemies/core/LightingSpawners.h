// One strike of a StrikingEnemy, in the middle of a tile: its sign fills, rocks peek out of the
// ground, burst out and hurt any player standing there, and sink back.
#pragma once

#include "engine/SceneObject.h"
#include "game/combat/Projectile.h"
#include "game/enemies/core/RockAttack.h"

class StrikingEnemy;

class LightingSpawners : public Projectile, public RockSpawner {
public:
    float TimeToSpawnNext = 0.5f;  // seconds until it requests the next strike and lights its fuse
    Ref<SceneObject> Indicator;
    Ref<RockAttack> rockAttack;
    std::string BurstSound = "Pedestal_Meteors";

    void SetStormEnemySC(Ref<StrikingEnemy> priest) { _lightingEnemySC = priest; }
    void Burst();  // only the first call counts

    void DestroyCollider() override;
    void DestroyGameObject() override { object->Destroy(); }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    Ref<StrikingEnemy> _lightingEnemySC;  // the enemy whose strike this is
    Ref<Collider> Col;                    // enabled while the rocks burst out
    float timer = 3;                      // fuse, in seconds
    bool _reachDestination = false;       // the next strike has been requested
    bool _isBombActive = false;           // has burst
};

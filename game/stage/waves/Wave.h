// A wave of enemies that appear at once, and the effect out of which each of them steps.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/Template.h"
#include "game/stage/RoomPlan.h"

class SpawnEffect;

struct Wave {
    EnemiesBySign enemies;  // by signs of the room's plan; added to the lists below
    std::vector<Ref<SceneObject>> _spawnPositions;
    std::vector<Template<>> _enemies;  // one for each position, in order

    int NumberOfEnemiesInWave() const { return int(_enemies.size()); }

    static const Quaternion TowardsHero;
    static constexpr float AnnouncementTime = 1.4f;  // seconds for which markers announce it
    void AssignSpawnPositions();                     // from the room's plan
    std::vector<Ref<SceneObject>> Announce(const Template<>& marker) const;
    // The enemies are registered at once and appear a little later.
    std::vector<SceneObject*> Spawn() const;
    // In multiplayer, both clients play the effects, and the master client spawns the enemies.
    void SpawnMultiplayer() const;
    void WaveInstantiateOneEnemyForMP(int index) const;
};

void RevealEnemy(SceneObject& enemy);  // with a spawn effect

struct WaveConfiguration {
    std::vector<Wave> _waves;
};

class SpawnEffect : public Component {
public:
    Ref<SceneObject> ObjectToActivate;
    int IndexOfEnemyForMP = 0;
    const Wave* RefToWaveForMP = nullptr;  // lives as long as its spawner

    // ---- Animation events ----
    void AnimationEvent_ActivateObject();
    void AnimationEvent_Destroy() { object->Destroy(); }
};

// The enemies that come at once in a level with waves, and the effect out of which each one steps.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/Template.h"
#include "game/stage/RoomPlan.h"

class SpawnEffect;

struct Wave {
    EnemiesAtSigns enemies;  // by the room's plan; they come to these lists:
    std::vector<Ref<SceneObject>> _spawnPositions;
    std::vector<Template<>> _enemies;  // one for each place, in order

    int NumberOfEnemiesInWave() const { return int(_enemies.size()); }

    static const Quaternion TowardsHero;
    static constexpr float Announcement = 1.4f;  // seconds that its markers lie before it comes
    void TakePlaces();                           // by the plan
    std::vector<Ref<SceneObject>> Announce(const Template<>& marker) const;
    // They count as enemies at once and appear a little later.
    std::vector<SceneObject*> Spawn() const;
    // In a shared run the effects come on both clients, and the room's master lets the enemies out.
    void SpawnMultiplayer() const;
    void WaveInstantiateOneEnemyForMP(int index) const;
};

void LetAppear(SceneObject& enemy);  // out of an effect

struct WaveConfiguration {
    std::vector<Wave> _waves;
};

class SpawnEffect : public Component {
public:
    Ref<SceneObject> ObjectToActivate;
    int IndexOfEnemyForMP = 0;
    const Wave* RefToWaveForMP = nullptr;  // lives as long as its spawner

    // Told by its clip.
    void AnimationEvent_ActivateObject();
    void AnimationEvent_Destroy() { object->Destroy(); }
};

// Brings the enemies of a level. The scene has several sets; the backend's level record chooses
// one.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/Template.h"
#include "game/stage/RoomPlan.h"

struct EnemyConfiguration {
    EnemiesAtSigns enemies;  // by the room's plan; they come to these lists:
    std::vector<Ref<SceneObject>> _spawnPositons;
    std::vector<Template<>> _enemyObjects;  // one for each place, in order

    // Again: the same boss as before, where chance chooses one.
    SceneObject* Spawn(size_t index, SceneObject* parent, bool again = false) const;
    SceneObject* SpawnForAll(size_t index, SceneObject* parent) const;  // players
    void InstantiateEnemies(SceneObject* parent) const;
};

class EnemyInstantiation : public Component {
public:
    std::vector<Template<>> EnemyObjects;  // the set in use
    std::vector<Ref<SceneObject>> SpawnPositions;

    const std::vector<EnemyConfiguration>& GetEnemyConfiguration() const {
        return _enemyConfigurations;
    }
    void InstantiateActiveConfigurationEnemies();
    // Before its first frame. They take the plan's places in turn.
    void ReplaceEnemies(const std::vector<Template<>>& enemies);
    // The same set once more, when a shared run goes on alone; the caller does the rest.
    std::vector<SceneObject*> InstantiateEnemisWithoutHPBar();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    const EnemyConfiguration* ChooseSet();
    Routine WaitForEnemyInstantiation();

    std::vector<EnemyConfiguration> _enemyConfigurations;
};

// Spawns the enemies of a level. The scene has several sets; the backend's level record chooses
// one.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/Template.h"
#include "game/stage/RoomPlan.h"

struct EnemyConfiguration {
    EnemiesBySign enemies;  // by signs of the room's plan; added to the lists below
    std::vector<Ref<SceneObject>> _spawnPositons;
    std::vector<Template<>> _enemyObjects;  // one for each position, in order

    // `again` keeps the previous boss where one is picked at random.
    SceneObject* Spawn(size_t index, SceneObject* parent, bool again = false) const;
    SceneObject* SpawnShared(size_t index, SceneObject* parent) const;  // on all clients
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
    // Call before its first frame. The enemies fill the plan's positions in turn.
    void ReplaceEnemies(const std::vector<Template<>>& enemies);
    // Spawns the same set again when a shared run continues alone. The caller then gives the new
    // enemies the positions and health of the old ones.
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

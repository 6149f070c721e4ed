// Placed where a level's boss appears. Spawns one of several bosses, never the same one twice in a
// row; in multiplayer, the master client chooses.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class EnemyBehavior;

class BossSelector : public Component {
public:
    std::vector<std::string> AllBosses;

    // On this client only; `reinstantiate` repeats the last boss if a shared run continues alone.
    SceneObject* InstantiateBoss(Vector3 position, Quaternion rotation, SceneObject* parent,
                                 bool reinstantiate);
    SceneObject* InstantiateBossMultiplayer(Vector3 position, Quaternion rotation,
                                            SceneObject* parent);
    void SetPrevIndex(int index);  // from the partner; may be out of range

protected:
    void OnCreate() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::vector<Template<EnemyBehavior>> Bosses() const;
    Template<EnemyBehavior> GetRandomBoss() const;
};

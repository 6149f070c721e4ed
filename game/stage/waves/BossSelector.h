// Stands at a boss's place in a level and brings one of several, never the same one twice in a row;
// in a shared run the room's master chooses.
#pragma once

#include "engine/Template.h"

class EnemyBehavior;

class BossSelector : public Component {
public:
    std::vector<std::string> AllBosses;

    // Here alone; or the last one again, when a shared run goes on alone.
    SceneObject* InstantiateBoss(Vector3 position, Quaternion rotation, SceneObject* parent,
                                 bool reinstantiate);
    SceneObject* InstantiateBossMultiplayer(Vector3 position, Quaternion rotation,
                                            SceneObject* parent);
    void SetPrevIndex(int index);  // the partner's; it may be any number

protected:
    void OnCreate() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::vector<Template<EnemyBehavior>> Bosses() const;
    Template<EnemyBehavior> GetRandomBoss() const;
};

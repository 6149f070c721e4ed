// A room for trying out every skill: a tap gives it to the hero. Neither he nor the enemies stay
// dead, and a skill that needs a partner brings one who walks back and forth.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

class FakePlayer;

// Signs in first: skills take their numbers from the backend's table.
class TrainingStart : public Component {
    void OnFirstFrame() override;
};

class TrainingRoom : public Component {
public:
    void Take(const std::string& name);  // gives the hero the skill with this name in `Skills`

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void ListSkills();
    void RespawnEnemies();
    void WalkPartner();

    struct Opponent {
        Template<> kind;
        Vector3 position;
        Ref<SceneObject> current;
    };
    std::vector<Opponent> opponents;
    Ref<SceneObject> list;
    Template<> tile;
    Ref<FakePlayer> partner;
};

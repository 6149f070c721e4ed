// A room to try every skill in: a tap takes it. Whoever falls here stands up again, and where a
// skill needs a partner, one walks to and fro.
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
    void Take(const std::string& name);  // of the enumeration

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void ListSkills();
    void KeepEnemies();
    void WalkPartner();

    struct Opponent {
        Template<> kind;
        Vector3 place;
        Ref<SceneObject> present;
    };
    std::vector<Opponent> opponents;
    Ref<SceneObject> list;
    Template<> tile;
    Ref<FakePlayer> partner;
};

#include <doctest/doctest.h>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "engine/physics/Physics.h"
#include "engine/trees/TreeTask.h"
#include "tests/TestFolder.h"

// Physics, pathfinding, behaviour trees and clips together: a walker goes round a wall to its
// victim and hits it.

class Victim : public Component {
public:
    int hits = 0;
};
DESCRIBE(Victim, Component)

class Brawler : public Component {
public:
    bool isStriking = false;
    void Strike() {  // called by the clip when the fist lands
        for (Collider* hit : Physics::OverlapSphere(object->Position() + object->Forward(), 0.5f))
            if (Victim* victim = hit->object->Get<Victim>()) ++victim->hits;
    }
    void EndStrike() { isStriking = false; }
};
DESCRIBE(Brawler, Component, Strike, EndStrike)

class WalkToVictim : public TreeTask {
    void OnStart() override {
        object->Get<Agent>()->SetDestination(Scenes::FindFirst<Victim>()->object->Position());
    }
    TaskStatus OnUpdate() override {
        return object->Get<Agent>()->HasDestination() ? TaskStatus::Running : TaskStatus::Success;
    }
};
DESCRIBE(WalkToVictim, TreeTask)

class StrikeVictim : public TreeTask {
    void OnStart() override {
        object->Get<Brawler>()->isStriking = true;
        object->Get<Animator>()->SetTrigger("Strike");
    }
    TaskStatus OnUpdate() override {
        return object->Get<Brawler>()->isStriking ? TaskStatus::Running : TaskStatus::Success;
    }
};
DESCRIBE(StrikeVictim, TreeTask)

TEST_CASE("A walker follows its behaviour tree round a wall, and its clip hits the victim") {
    StartOver();
    Content::SetFolder(TestFolder() + "/walker");
    WriteFile(Content::Folder() + "/trees/Brawler.json",
              R"({"root": {"Sequence": [{"WalkToVictim": {}}, {"StrikeVictim": {}}]}})");
    WriteFile(Content::Folder() + "/animators/Brawler.json", R"({
        "parameters": {"Strike": "trigger"},
        "states": {"Idle": {"to": [{"state": "Strike", "when": "Strike"}]}, "Strike": {"clip": "Strike", "to": [{"state": "Idle", "after": 1}]}},
        "clips": {"Strike": {"length": 0.5, "events": [[0.2, "Strike"], [0.5, "EndStrike"]]}}
    })");
    WriteFile(Content::Folder() + "/scenes/Yard.json", R"({"children": {
        "Ground": {"components": {"NavSurface": {"size": [10, 10]}}},
        "Wall": {"components": {"BoxCollider": {"size": [6, 2, 1]}}},
        "Victim": {"position": [0, 0, 3], "components": {"Victim": {}, "SphereCollider": {"radius": 0.4, "isTrigger": true}}},
        "Brawler": {"position": [0, 0, -3], "components": {
            "Agent": {"speed": 4, "turningSpeed": 720, "stoppingDistance": 1},
            "Animator": {"file": "Brawler"}, "BehaviourTree": {"file": "Brawler"}, "Brawler": {}}}
    }})");
    Content::Reload();
    Scenes::Load("Yard");
    AdvanceFrame();
    Brawler* brawler = Scenes::FindFirst<Brawler>();
    Victim* victim = Scenes::FindFirst<Victim>();
    float widest = 0;
    int frames = 0;
    for (; victim->hits == 0 && frames < 600; ++frames) {
        AdvanceFrame();
        Vector3 position = brawler->object->Position();
        widest = std::max(widest, std::abs(position.x));
        CHECK_FALSE((std::abs(position.x) < 3 && std::abs(position.z) < 0.5f));  // inside the wall
    }
    CHECK(widest > 3);
    CHECK(frames < 300);
    AdvanceFrames(40);
    CHECK(victim->hits == 2);  // the tree has restarted
    Content::SetFolder("");
    StartOver();
}

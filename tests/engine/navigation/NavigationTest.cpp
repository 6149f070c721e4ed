#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "engine/navigation/Agent.h"
#include "engine/physics/Collider.h"

namespace {
struct Field {  // 10 by 10, centred on the origin
    Field() {
        StartOver();
        Scenes::NewObject("ground")->Add<NavSurface>()->size = {10, 10};
    }
    ~Field() { StartOver(); }

    SceneObject* Wall(Vector3 place, Vector3 size) {
        SceneObject* wall = Scenes::NewObject("wall");
        wall->SetPosition(place);
        wall->Add<BoxCollider>()->SetSize(size);
        Navigation::Invalidate();
        return wall;
    }
    SceneObject* Gate(Vector3 place, Vector3 size) {
        SceneObject* gate = Scenes::NewObject("gate");
        gate->SetPosition(place);
        gate->Add<NavObstacle>()->size = size;
        return gate;
    }
    Agent* Walker(Vector3 place) {
        SceneObject* walker = Scenes::NewObject("walker");
        walker->SetPosition(place);
        return walker->Add<Agent>();
    }
};
}  // namespace

TEST_CASE_FIXTURE(Field, "The path to a goal in a closed cage is partial until the cage opens") {
    Wall({2, 0.5f, 3}, {4, 1, 0.5f});
    Wall({4, 0.5f, 1}, {0.5f, 1, 4});
    Wall({0, 0.5f, 1}, {0.5f, 1, 4});
    SceneObject* gate = Gate({2, 0, -1}, {4.5f, 1, 0.5f});
    Navigation::RebuildIfChanged();
    int version = Navigation::Version();
    AdvanceFrames(2);
    CHECK(Navigation::Version() == version);  // nothing is updated while nothing moves
    NavPath path = Navigation::Find({-4, 0, -4}, {2, 0, 1});
    CHECK(path.kind == NavPath::Kind::Partial);
    gate->SetActive(false);
    AdvanceFrames(2);
    path = Navigation::Find({-4, 0, -4}, {2, 0, 1});
    CHECK(path.kind == NavPath::Kind::Complete);
    CHECK(path.Length() < 9.5f);
    CHECK_FALSE(Navigation::Find({-4, 0, -4}, {50, 0, 1}));
}

TEST_CASE_FIXTURE(Field, "Agents go round walls, prefer cheaper ground and stop at their goal") {
    Wall({0, 0.5f, 0}, {0.5f, 1, 6});
    AdvanceFrame();
    Agent* walker = Walker({-3, 0, 0});
    CHECK(walker->SetDestination({3, 0, 0}));
    CHECK(walker->RemainingDistance() > 8);
    float furthest = 0;
    for (int i = 0; i < 300 && walker->HasDestination(); ++i) {
        AdvanceFrame();
        furthest = std::max(furthest, std::abs(walker->object->Position().z));
    }
    CHECK(furthest > 3);
    CHECK(Distance(walker->object->Position(), {3, 0, 0}) < 0.1f);
    CHECK(walker->velocity == Vector3{});

    NavArea* spikes = Scenes::NewObject("spikes")->Add<NavArea>();
    spikes->object->SetPosition({0, 0, 4});
    spikes->size = {3, 3};
    spikes->area = 3;
    AdvanceFrames(2);
    walker->areaCosts[3] = 50;
    walker->SetDestination({-3, 0, 1});
    AdvanceFrames(60);
    CHECK(walker->object->Position().z < 0);
}

TEST_CASE_FIXTURE(Field,
                  "An agent that is pushed aside step by step finds another way round the wall") {
    SceneObject* wall = Wall({0, 0.5f, 0}, {0.5f, 1, 6});
    AdvanceFrame();
    for (bool isStopped : {false, true}) {
        Agent* walker = Walker({-3, 0, 3.5f});
        walker->SetDestination({3, 0, 3.5f});
        AdvanceFrames(20);
        walker->isStopped = isStopped;
        for (int i = 0; i < 30; ++i) {
            walker->object->SetPosition(walker->object->Position() + Vector3{0, 0, -0.15f});
            AdvanceFrame();
        }
        walker->isStopped = false;
        bool isInWall = false;
        for (int i = 0; i < 400 && walker->HasDestination(); ++i) {
            AdvanceFrame();
            Vector3 place = walker->object->Position();
            isInWall |= Distance(wall->Get<BoxCollider>()->ClosestPoint(place), place) < 0.1f;
        }
        CHECK_FALSE(isInWall);
        CHECK(Distance(walker->object->Position(), {3, 0, 3.5f}) < 0.1f);
    }
}

TEST_CASE_FIXTURE(Field, "An agent copes with changes to its object from outside") {
    AdvanceFrame();
    Agent* walker = Walker({-3, 0, 0});
    walker->SetDestination({3, 0, 0});
    AdvanceFrames(20);
    walker->object->SetPosition({-3, 0, 4});  // thrown aside
    AdvanceFrames(300);
    CHECK(Distance(walker->object->Position(), {3, 0, 0}) < 0.1f);
    walker->object->SetPosition({40, 0, 0});  // off the ground
    AdvanceFrames(10);
    CHECK(walker->object->Position() == Vector3{40, 0, 0});
    CHECK_FALSE(walker->SetDestination({0, 0, 0}));
    walker->velocity = {NAN, 0, 0};
    walker->Warp({0, 0, 0});
    walker->Move({0, 0, 9});  // the border stops it
    CHECK(walker->object->Position().z == doctest::Approx(4.7f).epsilon(0.05));
    Scenes::Find("ground")->Destroy();
    AdvanceFrames(2);
    CHECK_FALSE(Navigation::HasGround());
    walker->Move({0, 0, 9});
    CHECK(walker->object->Position().z > 13);
}

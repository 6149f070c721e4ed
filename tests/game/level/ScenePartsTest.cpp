#include <doctest/doctest.h>

#include "engine/Describe.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/level/SceneParts.h"
#include "game/level/SpareParts.h"
#include "game/level/TileLook.h"
#include "game/level/Turning.h"
#include "tests/game/Room.h"

static float Roll(const SceneObject& object) {
    float angle = object.LocalRotation().EulerAngles().z;
    return angle > 180 ? angle - 360 : angle;
}

TEST_CASE_FIXTURE(Room, "Swaying goes to one side and back, and restarts from the current angle") {
    SceneObject* sign = Scenes::NewObject("Sign");
    sign->Add<Shake>();  // 10 degrees, in half a second
    float lowest = 0, highest = 0;
    for (int i = 0; i < 240; ++i) {
        if (i == 100) sign->SetActive(false);
        if (i == 101) sign->SetActive(true);
        AdvanceFrame();
        lowest = std::min(lowest, Roll(*sign));
        highest = std::max(highest, Roll(*sign));
        if (i == 99) CHECK(std::min(-lowest, highest) < 0.01f);
        if (i == 99) CHECK(std::max(-lowest, highest) == doctest::Approx(10).epsilon(0.01));
    }
    CHECK(highest - lowest <= 20.1f);
}

TEST_CASE_FIXTURE(Room, "A drop marker moves at constant speed, and can be redirected on the way") {
    auto* marker = Scenes::NewObject("Marker")->Add<Droper>();
    marker->SetDestination({10, 0, 0});
    Run(1);
    CHECK(marker->object->Position().x == doctest::Approx(5).epsilon(0.03));
    marker->SetDestination({5, 0, 5});
    Run(0.5f);
    CHECK(marker->object->Position().z == doctest::Approx(2.5).epsilon(0.06));
    Run(1);
    CHECK(marker->object->Position() == Vector3{5, 0, 5});
}

TEST_CASE_FIXTURE(Room, "The hero counts as touching a wall only while his feeler does") {
    SceneObject* feeler = Scenes::NewObject("Feeler");
    feeler->Add<SphereCollider>()->isTrigger = true;
    feeler->Add<Body>()->isKinematic = true;
    feeler->Add<ObstacleDetect>();
    SceneObject* wall = Scenes::NewObject("Wall");
    wall->tag = "Walls";
    wall->Add<SphereCollider>();
    for (float x : {0.0f, 5.0f, 0.5f}) {
        feeler->SetPosition({x, 20, 0});
        wall->SetPosition({0, 20, 0});
        AdvanceFrames(3);
        CHECK(Hero().Stats()->IsInWall == (x < 1));
    }
    feeler->SetActive(false);
    CHECK_FALSE(Hero().Stats()->IsInWall);
}

TEST_CASE_FIXTURE(Room, "A broken crate's boards fly up and apart, and tumble only in the air") {
    Vector3 middle{5.5f, 1.6f, 4};
    SceneObject* crate = Create(TemplateNamed("CrateBroken"), middle);
    AdvanceFrame();
    for (const char* name : {"Lid", "Left", "SplinterC"}) {
        CAPTURE(name);
        CHECK(crate->FindChild(name)->Get<Body>()->velocity.y > 2);
    }
    SceneObject* board = crate->FindChild("Left");
    Quaternion before = board->Rotation();
    Run(0.2f);
    CHECK(board->Position().x < middle.x - 0.6f);
    CHECK(Angle(board->Rotation(), before) > 45);
    board->SetPosition({5.5f, 0.5f, 4});
    before = board->Rotation();
    AdvanceFrame();
    CHECK(Angle(board->Rotation(), before) < 6);
}

TEST_CASE_FIXTURE(Room, "A ramp can be walked on only once the level is cleared") {
    SceneObject* ramp = Scenes::NewObject("Ramp");
    auto* obstacle = ramp->Add<NavObstacle>();
    ramp->Add<Ramp>();
    for (bool isCleared : {false, true}) {
        Stage().EndStageFlag = isCleared;
        AdvanceFrames(2);
        CHECK(obstacle->IsEnabled() != isCleared);
    }
}

TEST_CASE_FIXTURE(Room, "In a world without looks of its own, a stone looks as in any other") {
    const Json none = Json::NewList();
    Json common = Json::NewList();
    common.Add("StoneB");
    for (const Json& others : {common, none}) {
        SceneObject* stone = Scenes::NewObject("Stone");
        ReadRecord(*stone->Add<TileLook>(),
                   Json{{"looks", Json{{TileLook::World(), none}, {"", others}}}});
        AdvanceFrame();
        CHECK(bool(stone->FindChild("StoneB(Clone)")) == (others.Size() > 0));
    }
}

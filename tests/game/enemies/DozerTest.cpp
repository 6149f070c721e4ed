#include <doctest/doctest.h>

#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundLog.h"
#include "game/combat/Parameters.h"
#include "game/enemies/jungle/Skull.h"
#include "tests/game/Room.h"

TEST_CASE("Dozer drives along rows and columns, and round corners, until it hits the hero") {
    Room room({}, "Jungle_Clearing");
    room.Hero().object->SetPosition({9.5f, 0, -5.5f});
    room.Run(2);  // until the hero can be hurt
    int health = room.HeroHealth();
    auto* dozer = room.Put<Skull>("Dozer", {1.5f, 0, 5.5f});
    Vector3 before = dozer->object->Position();
    int diagonalSteps = 0;
    CHECK(room.RunUntil([&] {
        Vector3 movement =
            dozer->object->Position() - std::exchange(before, dozer->object->Position());
        diagonalSteps += std::abs(movement.x) > 0.002f && std::abs(movement.z) > 0.002f;
        return room.HeroHealth() < health;
    }) < 12);
    CHECK(diagonalSteps == 0);
}

TEST_CASE("A Dozer that touches an obstacle for too long steps aside, away from it") {
    Room room;
    struct Case {
        float yaw;
        Vector3 obstacle, aside;  // relative to the Dozer
    };
    Vector3 position{5.5f, 0, 1.5f};
    for (const Case& c :
         {Case{0, {0.45f, 0, 0.9f}, {-0.5f, 0, 0}}, Case{0, {-0.45f, 0, 0.9f}, {0.5f, 0, 0}},
          Case{90, {0.9f, 0, -0.45f}, {0, 0, 0.5f}}, Case{180, {0.45f, 0, -0.9f}, {-0.5f, 0, 0}}}) {
        CAPTURE(c.yaw);
        CAPTURE(c.aside.x);
        room.Hero().object->SetPosition(position +
                                        Quaternion::Euler(0, c.yaw, 0) * Vector3{0, 0, 5});
        auto* dozer = room.Put<Skull>("Dozer", position);
        auto* stone = Scenes::NewObject("stone");
        stone->layer = Parameters::WallLayer;
        stone->SetPosition(position + c.obstacle);
        stone->Add<SphereCollider>()->SetRadius(0.3f);
        dozer->Stats()->MovementSpeed = 0;
        room.Run(0.6f);
        dozer->Stats()->MovementSpeed = 3;
        room.Run(0.15f);
        Vector3 movement = dozer->object->Position() - position;
        CHECK(Dot(movement, c.aside) > 0.1f);
        dozer->object->Destroy();
        stone->Destroy();
    }
}

TEST_CASE("A Dozer claps its shovel now and then, and turns after a hero who steps aside") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    hero.SetPosition({5.5f, 0, -7});
    auto* dozer = room.Put<Skull>("Dozer", {5.5f, 0, 7});
    SoundLog::Clear();
    room.Run(3.8f);
    CHECK(SoundLog::Count("Dozer_Clap") == 2);
    float z = dozer->object->Position().z;
    CHECK(z < 0);
    hero.SetPosition({9.5f, 0, z});
    CHECK(room.RunUntil([&] { return dozer->object->Position().x > 6; }) < 2);
}

TEST_CASE("A Dozer never steps aside beyond the arena's edge") {
    Room room;
    room.Hero().object->SetPosition({0.6f, 0, 7});
    auto* dozer = room.Put<Skull>("Dozer", {0.6f, 0, 1.5f});
    auto* stone = Scenes::NewObject("stone");
    stone->layer = Parameters::WallLayer;
    stone->SetPosition({1.05f, 0, 2.4f});
    stone->Add<SphereCollider>()->SetRadius(0.3f);
    dozer->Stats()->MovementSpeed = 0;
    room.Run(0.6f);
    dozer->Stats()->MovementSpeed = 3;
    for (int frame = 0; frame < 30; ++frame, AdvanceFrame())
        CHECK(dozer->object->Position().x > 0.48f);
}

TEST_CASE(
    "A Double Dozer splits into exactly two, whoever reports its death, and both must be beaten") {
    Room room({TemplateNamed("DoubleDozer")});
    auto* twins = Scenes::FindFirst<SkullSplitter>();
    AdvanceFrames(3);
    twins->Stats()->CurrentHP = 0;
    twins->HasDeathAnimation = true;
    AdvanceFrames(3);
    twins->DoOnDeathRemote();
    AdvanceFrames(3);
    std::vector<Skull*> halves = Scenes::FindAll<Skull>();
    std::erase(halves, twins);
    REQUIRE(halves.size() == 2);
    CHECK(room.Stage().NumberOfEnemies == 2);
    twins->object->Destroy();
    room.Run(2);
    CHECK_FALSE(room.Stage().EndStageFlag);
    for (Skull* half : halves) half->Stats()->CurrentHP = 0;
    room.Run(2);
    CHECK(room.Stage().EndStageFlag);
    CHECK_FALSE(Sound::IsPlaying("Dozer_Move"));
}

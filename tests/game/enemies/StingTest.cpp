#include <doctest/doctest.h>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyHealthUI.h"
#include "game/enemies/core/ParabolBullet.h"
#include "game/enemies/core/SpareShots.h"
#include "game/enemies/desert/WormBullets.h"
#include "game/enemies/desert/WormEnemy.h"
#include "game/enemies/desert/WormFireGround.h"
#include "tests/game/Room.h"

TEST_CASE("Sting lobs three stings, burrows, and surfaces on a free tile away from the hero") {
    Room room;
    room.Hero().object->SetPosition({5.5f, 0, -6});
    auto* sting = room.Put<WormEnemy>("Sting", {5.5f, 0, 4});
    sting->InstantiateHealthBar();
    for (int volley = 0; volley < 3; ++volley) {
        CAPTURE(volley);
        Vector3 position = sting->object->Position();
        REQUIRE(room.RunUntil([&] { return sting->StartAttacking; }) < 3);
        std::vector<Ref<ParabolBullet>> stings;
        std::vector<int> frames;
        for (int frame = 0; sting->StartAttacking; ++frame, AdvanceFrame())
            for (ParabolBullet* shot : Scenes::FindAll<ParabolBullet>())
                if (std::find(stings.begin(), stings.end(), Ref(shot)) == stings.end()) {
                    stings.push_back(shot);
                    frames.push_back(frame);
                }
        REQUIRE(frames.size() == 3);
        CHECK(frames[0] / 60.0f == doctest::Approx(volley == 0 ? 0.4f : 1).epsilon(0.1));
        CHECK((frames[2] - frames[0]) / 60.0f == doctest::Approx(1.2f).epsilon(0.1));
        CHECK(sting->object->Position() == position);

        REQUIRE(room.RunUntil([&] { return sting->IsHidden; }) < 1);
        CHECK_FALSE(sting->object->Get<Collider>()->IsEnabled());
        CHECK_FALSE(sting->HealthBar()->IsShown());
        REQUIRE(room.RunUntil([&] { return !sting->IsHidden; }) > 2);
        CHECK(sting->object->Get<Collider>()->IsEnabled());
        CHECK(sting->HealthBar()->IsShown());
        Vector3 next = sting->object->Position();
        CHECK(next.y == 0);
        CHECK(Distance(next, position) > 0.9f);
        CHECK(Distance(next, room.Hero().object->Position()) >= 2);
        CHECK(IsClaimed(next));
    }
}

TEST_CASE("Ground poisoned by a sting is clean again after a while") {
    Room room;
    auto* sting = room.Put<WormEnemy>("Sting", {5.5f, 0, 4});
    auto isPoisoned = [] { return bool(Scenes::FindFirst<WormFireGround>()); };
    REQUIRE(room.RunUntil(isPoisoned) < 5);
    sting->object->Destroy();
    room.Run(2);  // until its last sting has landed
    CHECK(isPoisoned());
    CHECK(room.RunUntil([&] { return !isPoisoned(); }) < 5);
}

TEST_CASE(
    "Sting stays underground while no tile is free, and returns to ground level when it dies") {
    Room room;
    auto* sting = room.Put<WormEnemy>("Sting", {5.5f, 0, 4}, false);
    room.Hero().object->SetPosition({5.5f, 0, -6.5f});
    std::vector<SceneObject*> others;
    for (int x = 0; x < 12; ++x)
        for (int z = -11; z < 12; ++z) {
            if (x == 5 && z == -7) continue;  // under the hero
            others.push_back(Scenes::NewObject("somebody"));
            Claim(*others.back(), {float(x) + 0.5f, 0, float(z) + 0.5f});
        }
    sting->StartAttack();
    sting->StartHiding();
    room.Run(2);
    CHECK(sting->HideFinished);
    CHECK_FALSE(sting->StartAttacking);
    sting->StartMove();
    room.Run(1);
    CHECK(sting->StartMoving);
    CHECK(sting->object->Position().y == -sting->BeneathGround);
    for (SceneObject* other : others) other->Destroy();
    room.Run(0.5f);
    CHECK_FALSE(sting->StartMoving);
    sting->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    CHECK(sting->object->Position().y == 0);
    room.Run(2);
    CHECK_FALSE(Scenes::FindFirst<WormEnemy>());
}

TEST_CASE(
    "A worm's straight shot sinks beyond its range, and its lobbed shot lands where it is aimed") {
    Room room;
    room.Hero().object->SetPosition({1, 0, -8});
    Vector3 from{5.5f, 0.6f, -4}, to{5.5f, 0, 4};
    auto make = [&](const char* name) {
        SceneObject* made = Scenes::NewObject(name);
        made->SetPosition(from);
        return made;
    };
    auto* straight = make("straight")->Add<WormEnemyBullet>();
    straight->SetDistanceAndposition(3, from);
    SceneObject* lob = make("lob");
    lob->Add<Body>();
    lob->Add<WormParabolBullet>()->SetDestination(to);
    Ref<SceneObject> flying = straight->object;
    room.RunUntil([&] { return flying->Position().y < from.y; });
    CHECK(flying->Position().z - from.z == doctest::Approx(3).epsilon(0.1));
    CHECK(room.RunUntil([&] { return !flying; }) < 1);
    CHECK(room.RunUntil([&] { return lob->Position().y <= 0; }) < 3);
    CHECK(Distance(lob->Position(), to) < 0.4f);
}

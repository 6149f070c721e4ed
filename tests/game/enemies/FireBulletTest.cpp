#include <doctest/doctest.h>

#include "engine/physics/Collider.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/enemies/core/FireGround.h"
#include "game/enemies/core/ParabolFireBullet.h"
#include "tests/game/Room.h"

static Ref<ParabolFireBullet> Throw(Vector3 from, Vector3 to) {
    auto* shell = Create(TemplateNamed<ParabolFireBullet>("ParabolFireBullet"), from);
    shell->SetTarget(to);
    return shell;
}

TEST_CASE("A burning shell leaves one fire where it lands, and none where it hits something") {
    Room room;
    struct Case {
        Vector3 from, to;
        bool burns;
    };
    Vector3 hero = room.Hero().object->Position();
    SceneObject* heroBullet = Scenes::NewObject("bullet");  // in the path of the first shell
    heroBullet->tag = "Bullet";
    heroBullet->SetPosition({5, 2, 4});
    heroBullet->Add<SphereCollider>()->isTrigger = true;
    for (const Case& c : {Case{{2, 1, 3}, {8, 0, 5}, true}, Case{{2, 1, 3}, {2, 1, 3}, true},
                          Case{{2, 1, 3}, {-6, 0, 3}, false},  // into the wall
                          Case{hero + Vector3{0, 1, 1.5f}, hero, false}}) {
        CAPTURE(c.to.x);
        Ref<ParabolFireBullet> shell = Throw(c.from, c.to);
        shell->SetGroundFire({3, 6, 90});
        CHECK(room.RunUntil([&] { return !shell; }) < 2);
        AdvanceFrames(2);
        std::vector<FireGround*> fires = Scenes::FindAll<FireGround>();
        REQUIRE(fires.size() == size_t(c.burns));
        if (!c.burns) continue;
        CHECK(fires[0]->Damage == 90);
        CHECK(Distance(fires[0]->object->Position(), c.to.Flat()) < 0.3f);
        fires[0]->object->Destroy();
        AdvanceFrame();
    }
}

TEST_CASE("A held shell stays where it is, and flies from there when it is released") {
    Room room;
    Vector3 place{2, 1, 3};
    Ref<ParabolFireBullet> shell = Throw(place, {});
    shell->ManualFireFlag = true;
    room.Run(1);
    REQUIRE(shell);
    CHECK(shell->object->Position() == place);
    shell->SetTarget({7, 0, 3});
    shell->ManualFire();
    CHECK(room.RunUntil([&] { return !shell; }) == doctest::Approx(1).epsilon(0.1));
    REQUIRE(Scenes::FindFirst<FireGround>());
    CHECK(Distance(Scenes::FindFirst<FireGround>()->object->Position(), {7, 0, 3}) < 0.3f);
}

TEST_CASE("A poisoned shell keeps hurting the hero after it has hit him") {
    Room room;
    Vector3 hero = room.Hero().object->Position();
    for (bool isPoison : {false, true}) {
        CAPTURE(isPoison);
        room.Run(2);  // until the hero can be hurt
        Ref<ParabolFireBullet> shell = Throw(hero + Vector3{0, 1, 1.5f}, hero);
        shell->SetDamage(50);
        shell->IsPoison = isPoison;
        int health = room.HeroHealth();
        REQUIRE(room.RunUntil([&] { return room.HeroHealth() < health; }) < 2);
        AdvanceFrames(2);
        health = room.HeroHealth();
        room.Run(2);
        CHECK((room.HeroHealth() < health) == isPoison);
    }
}

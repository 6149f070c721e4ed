#include <doctest/doctest.h>

#include "engine/Input.h"
#include "engine/rendering/Camera.h"
#include "game/bosses/desert/PoisonPuddles.h"
#include "game/bosses/desert/WormEnemyBoss.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/enemies/core/ParabolFireBullet.h"
#include "game/enemies/core/SpareShots.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/stage/ResourcesManager.h"
#include "tests/game/Room.h"

static SceneObject& PutPartner(Vector3 position) {
    auto* partner = Create(TemplateNamed<FakePlayer>("HeroPuppet"), position);
    ResourcesManager::Instance->AllPlayers.push_back(partner->PlayerObservable);
    return *partner->object;
}

static WormEnemyBoss* PutRezid(Room& room, bool thinks = true) {
    room.Hero().Stats()->CurrentDamage = 0;
    return room.Put<WormEnemyBoss>("Rezid", {5.5f, 0, 5}, thinks);
}

static int Shots() {
    return int(Scenes::FindAll<WormEnemyBossBullet>().size() +
               Scenes::FindAll<ParabolFireBullet>().size());
}

TEST_CASE(
    "Rezid burrows after one volley more than its random number, and comes up far from players") {
    Room room({}, "Arena_Boss");
    auto* boss = PutRezid(room);
    SceneObject &hero = *room.Hero().object, &partner = PutPartner({});
    for (int round = 0; round < 4; ++round) {
        CAPTURE(round);
        hero.SetPosition({5.5f, 0, round % 2 == 0 ? -6.0f : 7.0f});
        partner.SetPosition({5.5f, 0, round % 2 == 0 ? -3.0f : 3.0f});
        int due = boss->RandomNumOfNoneHideActions;
        CHECK(due >= 2);
        CHECK(due <= 5);
        int volleys = 0, flying = Shots();
        REQUIRE(room.RunUntil([&] {
            int before = std::exchange(flying, Shots());
            volleys += flying > before;
            room.Hero().Stats()->CurrentHP = room.Hero().Stats()->MaxHealth;
            return boss->IsHidden;
        }) < 15);
        CHECK(volleys == due + 1);
        REQUIRE(room.RunUntil([&] { return !boss->IsHidden; }) < 4);
        CHECK(boss->object->Position().y == 0);
        Vector3 below = boss->object->Position() - Vector3{0, boss->BeneathGround, 0};
        CHECK(Distance(below, hero.Position()) >= 7);
        CHECK(Distance(below, partner.Position()) >= 7);
    }
}

TEST_CASE("Rezid comes up even if every spot is too close to a player") {
    Room room({}, "Arena_Boss");
    auto* boss = PutRezid(room);
    room.Hero().object->SetPosition({5.5f, 0, -4});
    PutPartner({5.5f, 0, 4});
    boss->RandomNumOfNoneHideActions = 1;
    REQUIRE(room.RunUntil([&] { return boss->IsHidden; }, 4) < 4);
    CHECK(room.RunUntil([&] { return !boss->IsHidden; }) < 4);
}

// Behaviour trees restart when the host leaves.
TEST_CASE("A behaviour tree that starts while Rezid is underground brings it up before it shoots") {
    Room room({}, "Arena_Boss");
    auto* boss = PutRezid(room, false);
    boss->StartHiding();
    room.Run(2);
    REQUIRE(boss->HideFinished);
    for (auto* bullet : Scenes::FindAll<EnemyShot>()) bullet->object->Destroy();
    boss->BehaviourTree->SetEnabled(true);
    while (boss->IsHidden) {
        AdvanceFrame();
        REQUIRE(Shots() == 0);
    }
    CHECK(room.RunUntil([&] { return Shots() > 0; }) < 3);
}

TEST_CASE("Rezid's shots fly to both sides and ahead, and its fire to where the player was") {
    struct Case {
        WormBossAttackTypes kind;
        int left, ahead, right;  // left and right: at least 10 degrees to the side
    };
    using enum WormBossAttackTypes;
    for (const Case& shot : {Case{ThreeBulletsAttack, 1, 1, 1}, Case{FourBulletsAttack, 1, 2, 1},
                             Case{RandomBulletsAttack, 4, 3, 3}, Case{ParobalAttack, 0, 0, 0}}) {
        CAPTURE(int(shot.kind));
        Room room({}, "Arena_Boss");
        auto* boss = PutRezid(room, false);
        SceneObject& hero = *room.Hero().object;
        Vector3 aim = hero.Position();
        boss->KeepFacing(hero, 300);
        boss->StopRotatingTowardsTarget();
        boss->AttackType = shot.kind;
        boss->StartAttack();
        hero.SetPosition({1, 0, -9});
        REQUIRE(room.RunUntil([] { return Shots() > 0; }) > 0.6f);
        Case seen{shot.kind, 0, 0, 0};
        for (auto* bullet : Scenes::FindAll<WormEnemyBossBullet>()) {
            float side = Angle(bullet->object->Forward(), boss->object->Forward()) *
                         (bullet->object->Forward().x > 0 ? -1.0f : 1.0f);
            ++(side < -9.9f ? seen.left : side > 9.9f ? seen.right : seen.ahead);
        }
        CHECK(seen.left == shot.left);
        CHECK(seen.ahead == shot.ahead);
        CHECK(seen.right == shot.right);
        auto* fire = Scenes::FindFirst<ParabolFireBullet>();
        REQUIRE((fire != nullptr) == (shot.kind == ParobalAttack));
        if (fire) CHECK(fire->GetDestination() == aim);
    }
}

TEST_CASE("Rezid's poison lands where it was aimed, spreads before it hurts, and dries up") {
    Room room({}, "Arena_Boss");
    auto* boss = PutRezid(room, false);
    SceneObject& hero = *room.Hero().object;
    boss->KeepFacing(hero, 300);
    boss->StopRotatingTowardsTarget();
    Vector3 aim = hero.Position();
    hero.SetPosition({1, 0, 8});
    boss->AttackType = WormBossAttackTypes::ThreeBulletsAttack;
    boss->StartAttack();
    REQUIRE(room.RunUntil([] { return Scenes::FindFirst<PoisonPuddle>() != nullptr; }) < 4);
    room.Run(0.3f);  // until the other shots have landed
    auto puddles = Scenes::FindAll<PoisonPuddle>();
    REQUIRE(puddles.size() == 3);
    SceneObject& middle = *puddles[0]->object;
    for (PoisonPuddle* puddle : puddles) {
        CHECK(puddle->object->Position().y == 0);
        CHECK(std::abs(puddle->object->Position().z - aim.z) < 2);
    }
    boss->object->Destroy();
    int health = room.HeroHealth();
    hero.SetPosition(middle.Position());
    auto isHurt = [&] { return room.HeroHealth() < health; };
    float wait = room.RunUntil(isHurt, 3);
    CHECK(wait > 0.2f);
    CHECK(wait < 3);
    room.Pause(true);
    room.Run(8);
    CHECK(Scenes::FindAll<PoisonPuddle>().size() == 3);
    room.Pause(false);
    CHECK(room.RunUntil([] { return !Scenes::FindFirst<PoisonPuddle>(); }) < 6);
}

// The partner's own client decides whether they are hit.
TEST_CASE("Rezid's poison affects the hero if it hits him, and leaves a puddle only at a wall") {
    Room room({}, "Arena_Boss");
    room.Hero().Stats()->DodgeChance = 0;
    room.Run(2);  // until the hero can be hurt
    SceneObject &hero = *room.Hero().object, &partner = PutPartner({2, 0, -2});
    constexpr Vector3 wall{11, 0, 2};
    for (Vector3 target : {wall, partner.Position(), hero.Position()}) {
        CAPTURE(target.x);
        Vector3 from = target + Vector3{-1.5f, 0.8f, 0};
        auto* bullet = Create(TemplateNamed<WormEnemyBossBullet>("WormEnemyBossBullet"), from,
                              Quaternion::Euler(0, 90, 0));
        bullet->SetDistanceAndposition(20, from);
        Ref<SceneObject> flying = bullet->object;
        REQUIRE(room.RunUntil([&] { return !flying; }) < 1);
        AdvanceFrames(2);
        CHECK(Scenes::FindAll<PoisonPuddle>().size() == 1);
        bool isPoisoned = target == hero.Position();
        CHECK(room.Hero().Stats()->DamageControl->ContainsDamage<RangedPoisonDamage>() ==
              isPoisoned);
        CHECK((Scenes::Find("ToxicDamagePlayerParticles(Clone)") != nullptr) == isPoisoned);
    }
}

TEST_CASE("Thrown acid follows its curve and leaves a puddle, even if it lands where it started") {
    Room room;
    for (Vector3 target : {Vector3{5.5f, 0, 4}, Vector3{5.5f, 1, 0}}) {
        SceneObject* acid = Scenes::NewObject("acid");
        auto* flight = acid->Add<PoisonProjectile>();
        flight->PoisonPuddle = TemplateNamed("RezidPuddle");
        flight->sourcePos = {5.5f, 1, 0};
        flight->target = target;
        flight->HeightCurve.keys = {{0, 0}, {0.5f, 1}, {1, 0}};
        Ref<SceneObject> flying = acid;
        float highest = 0;
        REQUIRE(room.RunUntil([&] {
            if (flying) highest = std::max(highest, flying->Position().y);
            return !flying;
        }) < 1);
        CHECK(highest > (target.z > 0 ? 1.3f : 0.9f));
        CHECK(Scenes::FindAll<PoisonPuddle>().back()->object->Position() == target.Flat());
    }
}

TEST_CASE("PoisonShot turns to where the player taps") {
    Room room;
    SceneObject* spitter = Scenes::NewObject("spitter");
    spitter->SetPosition({5.5f, 0, 0});
    spitter->Add<PoisonShot>();
    Vector3 position = Camera::Main()->ToViewport({8, 0, 0});
    Input::PostTouch(0, {position.x, position.y}, true);
    AdvanceFrame();
    CHECK(spitter->Forward().x > 0.99f);
}

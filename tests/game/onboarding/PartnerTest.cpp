#include <doctest/doctest.h>

#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "game/combat/Projectile.h"
#include "game/economy/pickups/Heart.h"
#include "game/onboarding/FakeCoop.h"
#include "game/onboarding/MentorBullet.h"
#include "game/stage/PrefabManager.h"
#include "tests/game/Room.h"
#include "tests/game/onboarding/StubTutorial.h"

// A tutorial room in which the partner fights alone: the hero only stands there.
class PartnerRoom : public Room {
public:
    explicit PartnerRoom(const char* scene, int health = -1)
        : Room(Present()), Tutorial(EnterTutorialRoom(scene)) {
        Tutorial->HealtfOfFakeCoop = health;
        RunUntil([&] { return GameControl::Instance && Stage().EnemyParametersAssignedFlag; });
        Tutorial->Partner = Partner = Scenes::FindFirst<FakeCoop>();
        Hero().Stats()->CurrentDamage = 0;
        Hero().Stats()->IsInvincible = true;  // the hero can't die in the tutorial
        Stage().XpToLevelUp = {1000000};      // prevents level-ups: nobody would choose a skill
    }
    std::vector<EnemyBehavior*> Enemies() const {
        std::vector<EnemyBehavior*> all;
        for (auto& [object, enemy] : Stage().EnemyDictionary) all.push_back(enemy.Get());
        return all;
    }
    Vector3 PartnerPosition() const { return Partner->object->Position(); }

    TutorialManager* Tutorial;
    Ref<FakeCoop> Partner;
};

TEST_CASE(
    "The partner clears a room alone and leaves through its gate, however often he is paused") {
    for (const char* scene : {"TutorialLevel_03", "TutorialLevel_05"}) {
        CAPTURE(scene);
        PartnerRoom room(scene);
        for (EnemyBehavior* enemy : room.Enemies()) enemy->Stats()->CurrentHP = 80;
        REQUIRE(room.Enemies().size() == 5);
        Vector3 last;
        float seconds = 0;
        for (; room.Partner && seconds < 120; seconds += 0.5f) {
            last = room.PartnerPosition();
            room.Pause(true);
            room.Run(0.1f);
            REQUIRE(room.Partner);
            CHECK(room.PartnerPosition() == last);
            room.Pause(false);
            room.Run(0.4f);
        }
        CHECK_FALSE(room.Partner);
        CHECK(room.Enemies().empty());
        CHECK(last.z > 11);
    }
}

TEST_CASE("After the last room's fight the partner stays, faces the hero and waves") {
    PartnerRoom room("TutorialLevel_06");
    room.Enemies().front()->Stats()->CurrentHP = 80;
    float seconds = room.RunUntil([&] { return room.Enemies().empty(); }, 60);
    CHECK(seconds < 60);
    room.Run(6);
    for (Vector3 position : {Vector3{1, 0, 0}, Vector3{9, 0, 5}}) {
        room.Hero().object->SetPosition(position);
        room.Run(1.5f);
        REQUIRE(room.Partner);
        CHECK(Angle(room.Partner->object->Forward(), position - room.PartnerPosition()) < 5);
    }
    auto isWaving = [&] { return room.Partner->object->Get<Animator>()->State(1) == "Wave"; };
    CHECK(room.RunUntil(isWaving) < 4);
}

TEST_CASE("The partner can't die: his health never drops below 150, and hearts restore it") {
    PartnerRoom room("TutorialLevel_06", 230);
    room.Partner->WaitAtStartTime = 1000;
    room.Partner->DodgeChance = 0;
    Ref<Projectile> shot;
    auto hit = [&] {
        shot = Create(TemplateNamed<Projectile>("EnemyBullet"), room.PartnerPosition());
        room.Run(0.1f);
        return room.Partner->Stats()->CurrentHP;
    };
    CHECK(hit() == 180);
    CHECK_FALSE(shot);  // it must not hit the hero as well
    CHECK(room.Tutorial->HealtfOfFakeCoop == 180);
    CHECK(hit() == 150);
    CHECK(hit() == 150);
    room.Partner->Stats()->CurrentHP = -1000;
    room.Run(0.1f);
    REQUIRE(room.Partner);
    CHECK(room.Tutorial->HealtfOfFakeCoop == 150);
    for (int health : {300, 450, 600, 600}) {  // hearts heal him
        PrefabManager::Instance->InstantiateHeartPrefab({})->Get<Heart>()->Heal(*room.Partner);
        room.Run(0.1f);
        CHECK(room.Tutorial->HealtfOfFakeCoop == health);
    }
}

TEST_CASE("An enemy that touches the partner damages him and survives") {
    PartnerRoom room("TutorialLevel_03");
    room.Partner->WaitAtStartTime = 1000;
    room.Partner->DodgeChance = 0;
    EnemyBehavior& slime = *room.Enemies().front();
    slime.BehaviourTree->SetEnabled(false);
    slime.object->SetPosition(room.PartnerPosition());
    room.Run(0.2f);
    CHECK(room.Partner->Stats()->CurrentHP == 550);
    CHECK(room.Enemies().size() == 5);
}

TEST_CASE("If a stone blocks his shot, the partner moves to a clear firing spot, if he knows one") {
    PartnerRoom room("TutorialLevel_03");
    FakeCoop& partner = *room.Partner;
    partner.WaitAtStartTime = 1000;
    std::vector<EnemyBehavior*> enemies = room.Enemies();
    for (EnemyBehavior* enemy : enemies) enemy->BehaviourTree->SetEnabled(false);
    for (size_t i = 1; i < enemies.size(); ++i) enemies[i]->object->Destroy();
    EnemyBehavior& target = *enemies[0];
    target.object->SetPosition({2.5f, 0, 5});
    int health = target.Stats()->CurrentHP;
    const Vector3 behindStone{2.5f, 0, 0};
    partner.object->SetPosition(behindStone);
    auto shoot = [&] {
        partner.FindClossestEnemy();
        partner.StartAttack();
        room.Run(4);
    };
    std::vector<Vector3> spots = std::exchange(partner.ClearShootingPos, {});
    shoot();
    CHECK(room.PartnerPosition() == behindStone);
    CHECK(target.Stats()->CurrentHP == health);
    partner.ClearShootingPos = {behindStone};
    shoot();
    CHECK(partner.BehaviourTree->IsEnabled());  // he goes on fighting instead of waiting there
    partner.BehaviourTree->SetEnabled(false);
    partner.ClearShootingPos = spots;
    shoot();
    CHECK(target.Stats()->CurrentHP < health);
}

TEST_CASE("The partner sidesteps incoming shots, but never into a stone, water or the border") {
    struct Case {
        const char* scene;
        Vector3 from, to;
    };
    for (const Case& each :
         {Case{"TutorialLevel_03", {5.5f, 0, -4}, {6.7f, 0, -4}},
          Case{"TutorialLevel_03", {10, 0, -4}, {8.8f, 0, -4}},           // the border
          Case{"TutorialLevel_03", {7.4f, 0, 2.5f}, {7.4f, 0, 2.5f}},     // a stone
          Case{"TutorialLevel_06", {8.6f, 0, 0.5f}, {8.6f, 0, 0.5f}}}) {  // water
        PartnerRoom room(each.scene);
        CAPTURE(each.from.x);
        for (EnemyBehavior* enemy : room.Enemies()) enemy->BehaviourTree->SetEnabled(false);
        room.RunUntil([&] { return room.Partner->BehaviourTree->IsEnabled(); });
        room.Partner->BehaviourTree->SetEnabled(false);  // otherwise he would walk on
        room.Partner->object->Get<Agent>()->Warp(each.from);
        room.Partner->object->SetRotation({});
        room.Partner->StartAttack();
        room.Partner->ClossestEnemy = nullptr;
        Create(TemplateNamed("EnemyBullet"), each.from + Vector3{0, 0.6f, 0.9f})
            ->Get<Projectile>()
            ->SetEnabled(false);
        room.RunUntil([&] { return room.Partner->BehaviourTree->IsEnabled(); }, 0.5f);
        CHECK(Distance(room.PartnerPosition(), each.to) < 0.15f);
    }
}

#include <doctest/doctest.h>

#include "engine/animation/Animator.h"
#include "game/bosses/desert/CactusBoss.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/desert/GroundCracks.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/stage/ResourcesManager.h"
#include "tests/game/bosses/BossFight.h"

static CactusBoss* PutZovaza(Room& room, CactusBossAttackTypes attack) {
    auto* boss = room.Put<CactusBoss>("Zovaza", {5.5f, 0, 5}, false);
    room.Hero().Stats()->CurrentDamage = 0;
    boss->SetTarget(room.Hero().object);
    boss->AttackType = attack;
    return boss;
}

// Returns the sorted directions of all shots, in degrees.
static std::vector<int> ShotAngles() {
    std::vector<int> angles;
    for (auto* bullet : Scenes::FindAll<CactusBossBullet>())
        angles.push_back(int(std::lround(bullet->object->Rotation().EulerAngles().y)) % 360);
    std::ranges::sort(angles);
    return angles;
}

TEST_CASE(
    "Zovaza lands on his marker and fires along its arrows, alternately straight and diagonally") {
    Room room({}, "Arena_Boss");
    auto* boss = PutZovaza(room, CactusBossAttackTypes::JumpAttack);
    struct Jump {
        Vector3 hero, landing;
        std::vector<int> angles;
    };
    Area area = Arena(1, 1, 1.5f, 3);
    const Jump jumps[]{{{5.5f, 0, -2}, {5.5f, 0, -2}, {0, 90, 180, 270}},
                       {{0.5f, 0, 9.5f}, {area.from.x, 0, area.to.z}, {45, 135, 225, 315}},
                       {{5.5f, 0, 0}, {5.5f, 0, 0}, {0, 90, 180, 270}}};
    for (const Jump& jump : jumps) {
        CAPTURE(jump.hero.z);
        room.Hero().object->SetPosition(jump.hero);
        boss->AttackFinished = false;
        boss->StartAttack();
        AdvanceFrame();
        auto* sign = Scenes::FindFirst<DangerSign>();
        REQUIRE(sign);
        CHECK(Distance(sign->object->Position().Flat(), jump.landing) < 0.1f);
        CHECK(int(std::lround(sign->object->Rotation().EulerAngles().y)) == jump.angles[0]);
        REQUIRE(room.RunUntil([&] { return boss->AttackFinished; }) < 2);
        CHECK(Distance(boss->object->Position(), jump.landing) < 0.2f);
        CHECK(ShotAngles() == jump.angles);
        for (auto* bullet : Scenes::FindAll<CactusBossBullet>()) bullet->object->Destroy();
        room.Run(0.5f);
    }
}

TEST_CASE("Zovaza falls to the ground when he dies in the air, and jumps no more") {
    for (float moment : {0.2f, 0.9f}) {
        CAPTURE(moment);
        Room room({}, "Arena_Boss");
        auto* boss = PutZovaza(room, CactusBossAttackTypes::JumpAttack);
        Ref<SceneObject> body = boss->object;
        boss->StartAttack();
        room.Run(moment);
        bool wasInAir = body->Position().y > 0.5f;
        CHECK(wasInAir == (moment > 0.5f));
        boss->Die();
        AdvanceFrame();
        boss->SyncLineTriggerAnim();  // from a client on which he is still alive
        room.Run(1.3f);
        REQUIRE(body);
        CHECK(body->Position().y == 0);
        CHECK(ShotAngles().empty());
        CHECK(room.RunUntil([&] { return !body; }) < 1);
    }
}

TEST_CASE("Zovaza's three lines reach the walls before he slams, and shots fly along them") {
    Room room({}, "Arena_Boss");
    auto* boss = PutZovaza(room, CactusBossAttackTypes::LineAttack);
    boss->StartRotateForLineAttack();
    room.Run(0.6f);
    boss->StartAttack();
    float length = 0;
    size_t lines = 0;
    float wait = room.RunUntil([&] {
        if (boss->AttackFinished) return true;
        lines = 0;
        length = 100;
        for (auto* sign : Scenes::FindAll<DangerSign>()) {
            Vector3 end = sign->object->Position() + sign->object->Forward() * sign->Length();
            length = std::min(length, Arena(0.1f).Has(end) ? 0 : sign->Length());
            ++lines;
        }
        return false;
    });
    CHECK(wait > 1);
    CHECK(wait < 2);
    CHECK(lines == 3);
    CHECK(length > 5);
    CHECK(ShotAngles() == std::vector<int>{150, 180, 210});
}

TEST_CASE(
    "The ground cracks open as far as Zovaza's aimed shot flies: to a player or to the wall") {
    Room room({}, "Arena_Boss");
    auto* boss = PutZovaza(room, CactusBossAttackTypes::ShootAttack);
    room.Hero().object->SetPosition({5.5f, 0, -2});
    for (float angle : {180.0f, 200.0f}) boss->SyncShotAttack({5.5f, 0.7f, 3}, {0, angle, 0});
    auto cracks = Scenes::FindAll<CrackControl>();
    REQUIRE(cracks.size() == 2);
    CHECK(cracks[0]->length == 8);
    CHECK(cracks[1]->length > 20);
}

TEST_CASE("Zovaza's aimed shots follow the player who was closest when his staff began to glow") {
    BossFight fight("Zovaza");
    fight.Hero().Stats()->CurrentDamage = 0;
    SceneObject& boss = *fight.enemy->object;
    SceneObject* players[]{fight.Hero().object, Create(TemplateNamed("HeroPuppet"))};
    ResourcesManager::Instance->AllPlayers.push_back(players[1]->Get<PlayerObservable>());
    std::vector<Ref<CactusBossBullet>> seen;
    int volleys = 0, shots = 0;
    bool wasCharging = false;
    auto hasFiredOften = [&] {
        fight.Hero().Stats()->CurrentHP = fight.Hero().Stats()->MaxHealth;
        bool isCharging = boss.Get<Animator>()->State() == "Charge";
        if (std::exchange(wasCharging, isCharging) && !isCharging) ++volleys;
        // The target runs around him; the other player stands far away.
        SceneObject &target = *players[volleys % 2], &other = *players[(volleys + 1) % 2];
        Quaternion rotation = Quaternion::Euler(0, float(FrameNumber() % 360), 0);
        target.SetPosition(boss.Position() + rotation * Vector3{0, 0, 2.5f});
        other.SetPosition({5.5f, 0, -9});
        for (auto* bullet : Scenes::FindAll<CactusBossBullet>()) {
            if (std::ranges::count(seen, Ref(bullet)) > 0) continue;
            seen.push_back(bullet);
            if (!isCharging) continue;
            ++shots;
            Vector3 aim = FlatDirection(boss.Position(), target.Position());
            CHECK(Angle(bullet->object->Forward(), aim) < 35);
        }
        return volleys == 5;
    };
    REQUIRE(fight.RunUntil(hasFiredOften, 120) < 120);
    CHECK(shots > 15);
}

// The master client may leave after any of its calls, and they may arrive late.
TEST_CASE("A client that takes over Zovaza in mid-attack fires only along visible lines") {
    struct Case {
        float wait;  // seconds since he raised his staff
        bool hasLines;
        std::vector<int> angles;
    };
    for (const Case& c : {Case{0.6f, true, {150, 180, 210}}, {0.6f, false, {}}, {2.2f, true, {}}}) {
        CAPTURE(c.wait);
        CAPTURE(c.hasLines);
        Room room({}, "Arena_Boss");
        auto* boss = PutZovaza(room, CactusBossAttackTypes::LineAttack);
        Vector3 start = boss->object->Position();
        room.Hero().object->SetPosition({1, 0, 8});
        boss->SyncLineTriggerAnim();
        room.Run(c.wait);
        if (c.hasLines) boss->SyncLineAttack();
        boss->BehaviourTree->SetEnabled(true);
        room.RunUntil([] { return !ShotAngles().empty(); }, 2);
        CHECK(ShotAngles() == c.angles);
        if (!ShotAngles().empty()) CHECK(boss->object->Position() == start);
        auto hasMoved = [&] { return Distance(boss->object->Position(), start) > 0.5f; };
        CHECK(room.RunUntil(hasMoved, 3) < 3);
    }
}

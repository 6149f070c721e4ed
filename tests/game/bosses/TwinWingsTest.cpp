#include <doctest/doctest.h>

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "game/bosses/city/Chapter_04BossFourParent.h"
#include "game/bosses/city/Chapter_04BossFourPlanes.h"
#include "game/bosses/city/Chapter_04BossFourShots.h"
#include "game/combat/Arena.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/InstantDamage.h"
#include "tests/game/bosses/BossFight.h"

using enum Ch_04BossFourAttackTypes;

static auto Planes() {
    return Scenes::FindAll<Chapter_04BossFourPlane>();
}

// Places a boss that makes only the given attack.
static Chapter_04BossFourParent* PutWings(Room& room, Ch_04BossFourAttackTypes attack) {
    room.Hero().Stats()->CurrentDamage = 0;
    auto* boss = room.Put<Chapter_04BossFourParent>("TwoPlanes", {5.5f, 0, 5.5f}, false);
    boss->StopAttack();  // its behaviour tree has already started one
    boss->AttackType = attack;
    boss->StartAttack();
    return boss;
}

TEST_CASE("Twin Wings' planes share all damage, and freeze together") {
    BossFight fight("TwoPlanes");
    EnemyParameters& boss = *fight.enemy->Stats();
    fight.Hero().Stats()->CurrentDamage = 0;
    boss.CurrentHP = 1001;
    for (Chapter_04BossFourPlane* plane : Planes()) {
        CHECK(plane->Stats()->MaxHealth == boss.MaxHealth / 2);
        plane->Stats()->DamageControl->AddDamage(std::make_shared<CollisionDamage>(300), nullptr);
    }
    AdvanceFrames(2);
    CHECK(boss.CurrentHP == 401);
    for (Chapter_04BossFourPlane* plane : Planes()) CHECK(plane->Stats()->CurrentHP == 200);
    Planes()[1]->Stats()->DamageControl->AddDamage(std::make_shared<FreezeDamage>(2.0f), nullptr);
    AdvanceFrames(2);
    for (Chapter_04BossFourPlane* plane : Planes()) CHECK(plane->IsFrozen());
}

TEST_CASE("Twin Wings' planes die together and on the spot, whatever they were doing") {
    for (float moment : {2.5f, 9.0f, 13.0f, 16.0f, 21.0f}) {
        for (bool isReported : {false, true}) {  // the partner's client reports a plane's death
            CAPTURE(moment);
            CAPTURE(isReported);
            BossFight fight("TwoPlanes");
            fight.Hero().Stats()->CurrentDamage = 0;
            fight.Hero().Stats()->MaxHealth = fight.Hero().Stats()->CurrentHP = 1'000'000;
            fight.Run(moment);
            if (isReported)
                Planes()[1]->DoOnDeathRemote();
            else
                fight.enemy->Stats()->CurrentHP = 1;
            AdvanceFrames(3);
            std::vector<Vector3> positions;
            for (Chapter_04BossFourPlane* plane : Planes()) {
                CHECK(plane->IsDead);
                positions.push_back(plane->object->Position());
            }
            for (Projectile* shot : Scenes::FindAll<Projectile>()) shot->object->Destroy();
            fight.Run(2);
            REQUIRE(fight.enemy);
            for (size_t i : {0, 1}) CHECK(Planes()[i]->object->Position() == positions[i]);
            CHECK_FALSE(Scenes::FindFirst<Projectile>());
            CHECK(fight.RunUntil([&] { return fight.Stage().EndStageFlag; }) < 1);
        }
    }
}

TEST_CASE(
    "Twin Wings ram three walls, shoot from both ends of the arena and sweep it with their beam") {
    BossFight fight("TwoPlanes");
    fight.Hero().Stats()->CurrentDamage /= 2;  // time for all attacks
    auto* boss = static_cast<Chapter_04BossFourParent*>(fight.enemy.Get());
    SceneObject &one = *boss->object->FindChild("PlaneOne"),
                &two = *boss->object->FindChild("PlaneTwo");
    std::vector<int> crashes;  // wall hits, each time they separate
    bool wasApart = false, wasDizzy = false, hasBeam = false;
    int shots = 0, sweeps = 0, fans = 0;
    fight.Play([&] {
        if (!fight.enemy || fight.enemy->IsDead) return;
        for (const SceneObject* plane : {&one, &two}) CHECK(Arena().Has(plane->Position()));
        bool isApart = boss->StartAttacking && boss->AttackType == SeparatelyAttack;
        if (!std::exchange(wasApart, isApart) && isApart) crashes.push_back(0);
        fans += Scenes::FindFirst<Ch_04EBossFourPlaneTwoBullet>() != nullptr;
        bool isDizzy = two.Get<Animator>()->State() == "Dizzy";
        if (!std::exchange(wasDizzy, isDizzy) && isDizzy) ++crashes.back();
        Vector3 between = one.Position() - two.Position();
        bool shoots = one.Get<Animator>()->State(1) == "Lit";
        if (shoots) CHECK(std::abs(between.z) > 18);
        shots += shoots;
        CHECK(one.Get<BoxCollider>()->IsEnabled() == hasBeam);  // one frame behind the visible beam
        hasBeam = one.FindChild("Beam")->IsActive();
        if (hasBeam) CHECK(between.Flat().Length() == doctest::Approx(4.8f).epsilon(0.05));
        sweeps += hasBeam;
    });
    REQUIRE(crashes.size() > 1);
    CHECK(crashes.front() == 3);
    CHECK(shots > 300);
    CHECK(sweeps > 300);
    CHECK(fans > 60);
}

TEST_CASE("Twin Wings' plump plane wanders about, whichever way it was facing") {
    for (float yaw : {0.0f, 90.0f, 180.0f, 45.0f}) {
        CAPTURE(yaw);
        Room room({}, "Arena_Boss");
        SceneObject& plane = *PutWings(room, SeparatelyAttack)->object->FindChild("PlaneOne");
        plane.SetRotation(Quaternion::Euler(0, yaw, 0));
        plane.Get<Chapter_04BossFourPlaneOne>()->StartWandering();
        Vector3 from = plane.Position(), to = from;
        for (int frame = 0; frame < 480; ++frame, AdvanceFrame()) {
            Vector3 position = plane.Position();
            from = {std::min(from.x, position.x), 0, std::min(from.z, position.z)};
            to = {std::max(to.x, position.x), 0, std::max(to.z, position.z)};
        }
        CHECK(std::min(to.x - from.x, to.z - from.z) > 3);
    }
}

TEST_CASE(
    "Twin Wings' slim plane revs up before each dash, and fires its fans at players ahead of it") {
    Room room({}, "Arena_Boss");
    SceneObject& hero = *room.Hero().object;
    hero.SetPosition({4, 0, -3});
    SceneObject& plane = *PutWings(room, SeparatelyAttack)->object->FindChild("PlaneTwo");
    int dashes = 0, fans = 0, revs = 0;
    std::vector<Ref<SceneObject>> known;
    for (int frame = 0; frame < 900; ++frame) {
        room.Hero().Stats()->CurrentHP = room.Hero().Stats()->MaxHealth;
        Vector3 position = plane.Position();
        AdvanceFrame();
        revs = plane.Get<Animator>()->State() == "Dash" ? revs + 1 : 0;
        if (revs > 3 && revs < 40) CHECK(plane.Position() == position);
        dashes += revs == 40;
        std::vector<SceneObject*> fan;
        for (auto* shot : Scenes::FindAll<Ch_04EBossFourPlaneTwoBullet>())
            if (std::ranges::count(known, Ref(shot->object)) == 0) fan.push_back(shot->object);
        if (fan.empty()) continue;
        known.assign(fan.begin(), fan.end());
        REQUIRE(fan.size() == 5);
        ++fans;
        Vector3 direction = fan[2]->Forward();
        CHECK(Angle(direction.Flat(), (hero.Position() - fan[2]->Position()).Flat()) < 3);
        CHECK(Angle(direction.Flat(), plane.Forward()) < 55);
    }
    CHECK(dashes > 1);
    CHECK(fans > 1);
}

TEST_CASE("A plane's bomb poisons a player on every touch, until it sinks into the ground") {
    Room room;
    room.Hero().ResistanceTime = 0;
    auto* plane =
        room.Put("TwoPlanes")->object->FindChild("PlaneOne")->Get<Chapter_04BossFourPlaneOne>();
    plane->SyncPoopAttack({2, 1.2f, 0}, {});
    auto* bomb = Scenes::FindFirst<Projectile>();
    auto isPoisonedAt = [&](Vector3 position) {
        DamageControl& hits = *room.Hero().Stats()->DamageControl;
        hits.ClearAllDamages();
        room.Hero().object->SetPosition(position);
        AdvanceFrames(3);
        return hits.ContainsDamage<PoisonDamage>();
    };
    room.Run(1);
    CHECK(bomb->object->FindChild("Puddle")->IsActive());
    for (int i = 0; i < 2; ++i) {
        CHECK(isPoisonedAt({2, 0, 0}));
        CHECK_FALSE(isPoisonedAt({9, 0, -8}));
    }
    Ref<Projectile> left = bomb;
    CHECK(room.RunUntil([&] { return !left; }) < 7);
}

TEST_CASE("Twin Wings' beam hits a player who stands still, even at the near wall") {
    for (Vector3 position : {Vector3{5.5f, 0, -9.5f},
                             {0.5f, 0, -9.5f},
                             {10.5f, 0, -9.5f},
                             {0.5f, 0, 0},
                             {10.5f, 0, 7}}) {
        CAPTURE(position.x);
        CAPTURE(position.z);
        Room room({}, "City_Street");
        room.Hero().object->SetPosition(position);
        room.Run(2);  // until the hero can be hurt
        PutWings(room, CircleAttack);
        int health = room.HeroHealth();
        CHECK(room.RunUntil([&] { return room.HeroHealth() < health; }, 12) < 12);
    }
}

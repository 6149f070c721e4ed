#include <doctest/doctest.h>

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "game/bosses/city/Chapter_04BossFourParent.h"
#include "game/bosses/city/Chapter_04BossFourPlanes.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/InstantDamage.h"
#include "game/enemies/core/Arena.h"
#include "tests/game/bosses/BossFight.h"

using enum Ch_04BossFourAttackTypes;

static auto Planes() {
    return Scenes::FindAll<Chapter_04BossFourPlane>();
}

TEST_CASE("What one of Twin Wings' planes loses, both have lost, and they fall together") {
    BossFight fight("TwoPlanes");
    fight.player.standsStill = true;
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
    fight.Run(2.5f);  // they are in the middle of an attack
    boss.CurrentHP = 1;
    AdvanceFrames(3);
    for (Chapter_04BossFourPlane* plane : Planes()) CHECK(plane->IsDead);
    for (Projectile* shot : Scenes::FindAll<Projectile>()) shot->object->Destroy();
    fight.Run(2);
    CHECK(fight.enemy);  // they still fall
    CHECK_FALSE(Scenes::FindFirst<Projectile>());
    CHECK(fight.RunUntil([&] { return fight.Stage().EndStageFlag; }) < 1);
}

TEST_CASE(
    "Twin Wings ram three walls, shoot from both ends of the arena and sweep it with their beam") {
    BossFight fight("TwoPlanes");
    auto* boss = static_cast<Chapter_04BossFourParent*>(fight.enemy.Get());
    SceneObject &one = *boss->object->FindChild("PlaneOne"),
                &two = *boss->object->FindChild("PlaneTwo");
    std::vector<int> crashes;  // of each time that they part
    bool wasApart = false, wasDizzy = false, hasBeam = false;
    int shots = 0, sweeps = 0;
    fight.Play([&] {
        if (!fight.enemy || fight.enemy->IsDead) return;
        for (const SceneObject* plane : {&one, &two}) CHECK(Arena().Has(plane->Position()));
        bool isApart = boss->StartAttacking && boss->AttackType == SeparatelyAttack;
        if (!std::exchange(wasApart, isApart) && isApart) crashes.push_back(0);
        bool isDizzy = two.Get<Animator>()->State() == "Dizzy";
        if (!std::exchange(wasDizzy, isDizzy) && isDizzy) ++crashes.back();
        Vector3 between = one.Position() - two.Position();
        bool shoots = one.Get<Animator>()->State(1) == "Lit";
        if (shoots) CHECK(std::abs(between.z) > 18);
        shots += shoots;
        CHECK(one.Get<BoxCollider>()->IsEnabled() == hasBeam);  // a frame after it is seen
        hasBeam = one.FindChild("Beam")->IsActive();
        if (hasBeam) CHECK(between.Flat().Length() == doctest::Approx(4.8f).epsilon(0.05));
        sweeps += hasBeam;
    });
    REQUIRE(crashes.size() > 1);
    CHECK(crashes.front() == 3);
    CHECK(shots > 300);
    CHECK(sweeps > 300);
}

TEST_CASE("A plane's bomb poisons whoever touches it, again and again, until it sinks") {
    Room room;
    room.Hero().ResistanceTime = 0;
    auto* plane =
        room.Put("TwoPlanes")->object->FindChild("PlaneOne")->Get<Chapter_04BossFourPlaneOne>();
    plane->SyncPoopAttack({2, 1.2f, 0}, {});
    auto* bomb = Scenes::FindFirst<Projectile>();
    auto isPoisonedAt = [&](Vector3 place) {
        DamageControl& hits = *room.Hero().Stats()->DamageControl;
        hits.ClearAllDamages();
        room.Hero().object->SetPosition(place);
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

#include <doctest/doctest.h>

#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/Text.h"
#include "engine/animation/Animator.h"
#include "engine/rendering/ParticleEffect.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/SpecialAttacks.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/PartnerSkills.h"
#include "game/skills/SkillControl.h"
#include "game/stage/GameControl.h"
#include "tests/ParallelRunner.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/Room.h"
#include "tests/game/multiplayer/Together.h"

// The heroes stand among the enemies and deal no damage at first, so that enemies with a short
// reach show what they do, too.
static void StandNear(Together::Turn& turn) {
    static int start = 0, damage = 0;
    if (!Player::Instance || !Player::Instance->HasStarted()) return;
    if (start == 0) {
        start = turn.frame;
        damage = std::exchange(Player::Instance->Stats()->CurrentDamage, 0);
        Player::Instance->object->SetPosition({turn.player == 0 ? 3.0f : 8.0f, 0, 2});
    }
    if (turn.frame == start + 12 * 60) Player::Instance->Stats()->CurrentDamage = damage;
}

TEST_CASE("Both players see the same fight" * doctest::test_suite("long")) {
    ParallelRunner fights;
    for (const std::string& enemy : EnemyKinds()) {
        Together::Plan plan{{"Jungle_Clearing"}, {enemy, enemy}, 20};
        plan.turn = StandNear;
        auto describe = [enemy](const Together& fight, const char* suffix) {
            std::string differences = fight.Differences();
            return differences.empty() ? "" : enemy + suffix + "\n" + differences;
        };
        fights.Add([=] { return describe(Together(plan), ""); });
        fights.Add([=] { return describe(Together({enemy}, 20, 150, 0.05), " on a bad road"); });
    }
    CHECK(fights.Run() == "");
}

TEST_CASE("Two players go from room to room together, and back to the menu when they have won") {
    Together run =
        Together::Run({"Jungle_Clearing", "Jungle_Stones", "Jungle_Batteries"}, {"Beety"}, 60);
    for (int player : {0, 1})
        CHECK(run.HistoryOf(player).starts_with(
            "Jungle_Clearing Jungle_Stones Jungle_Batteries MenuScene "));
}

TEST_CASE("Enemies have twice the health against two players") {
    int health = Room().Put("Beety", {}, false)->Stats()->MaxHealth;
    Together::Plan plan{{"Jungle_Clearing"}, {"Beety"}, 5};
    plan.turn = [](Together::Turn& now) {
        if (auto* enemy = Scenes::FindFirst<EnemyBehavior>())
            now.report = Text(enemy->Stats()->MaxHealth);
    };
    Together fight(plan);
    for (int player : {0, 1})
        CHECK(fight.HistoryOf(player) == Text("Jungle_Clearing ", 2 * health, " "));
}

TEST_CASE("Two players who run through a room without enemies go on together") {
    Together::Plan plan{{"Jungle_Clearing", "Arena_Angel", "Jungle_Stones"}, {}, 30};
    plan.isPlayed = true;
    plan.turn = [](Together::Turn& turn) {
        if (turn.frame % 300 == 0 && GameControl::Instance) GameControl::Instance->KillAllEnemies();
        SceneObject* hero =
            Scenes::ActiveName() == "Arena_Angel" ? Player::Instance->object : nullptr;
        if (hero && hero->Position().z < 0) hero->SetPosition({5.5f, 0, 0});
    };
    Together run(plan);
    for (int player : {0, 1})
        CHECK(run.HistoryOf(player).starts_with("Jungle_Clearing Arena_Angel Jungle_Stones "));
}

TEST_CASE("Major Hopper's eggs hatch for both players") {
    Together::Plan plan{{"Arena_Boss"}, {"MajorHopper"}, 20};
    plan.turn = [](Together::Turn& turn) {
        for (SceneObject* enemy : Scenes::FindAllByTag("Enemy"))
            if (enemy->name == "Hopper(Clone)") turn.report = "hatched";
    };
    Together run(plan);
    for (int player : {0, 1}) CHECK(run.HistoryOf(player).starts_with("Arena_Boss hatched "));
}

TEST_CASE("Both players see an animation that lasts only one frame") {
    Together::Plan plan{{"Jungle_Clearing"}, {"TwoPlanes"}, 3};
    plan.turn = [](Together::Turn& turn) {
        for (EnemyBehavior* plane : Scenes::FindAll<EnemyBehavior>()) {
            auto* animator = plane->object->Get<Animator>();
            if (!animator) continue;
            // Lasts one frame, between two updates to the other game.
            if (turn.player == 0) animator->SetBool("Left", turn.frame % 60 == 7);
            if (animator->State() == "Left") turn.report = "seen";
        }
    };
    Together run(plan);
    for (int player : {0, 1}) CHECK(run.HistoryOf(player).starts_with("Jungle_Clearing seen "));
}

TEST_CASE(
    "A hopper lands and aims the same for both players, even if one saw it elsewhere before") {
    Together::Plan plan{{"Jungle_Clearing"}, {"Hopper"}, 12};
    plan.turn = [height = 0.0f](Together::Turn& turn) mutable {
        auto* hopper = Scenes::FindFirst<EnemyBehavior>();
        if (!hopper) return;
        SceneObject& object = *hopper->object;
        Player::Instance->Stats()->CurrentDamage = 0;
        Vector3 position = object.Position();
        bool isCrouching = object.Get<Animator>()->State() == "Crouch";
        if (turn.player == 1 && isCrouching) object.SetPosition(position + Vector3{0.1f, 0, 0});
        if (std::exchange(height, position.y) == 0 || position.y > 0) return;
        turn.report.clear();
        for (float value : {position.x, position.z, object.Forward().x, object.Forward().z})
            turn.report += Text(RoundToInt(value * 10), ",");
    };
    Together run(plan);
    CHECK(run.HistoryOf(0).size() > 60);
    CHECK(run.HistoryOf(0) == run.HistoryOf(1));
}

TEST_CASE("The partner's shockwave is visible here, but does its damage in the partner's game") {
    Together::Plan plan{{"Jungle_Clearing"}, {"Beety"}, 8};
    plan.turn = [](Together::Turn& turn) {
        auto* puppet = Scenes::FindFirst<FakePlayer>();
        auto* enemy = Scenes::FindFirst<EnemyBehavior>();
        if (turn.player == 1 || turn.frame < 120 || !puppet || !enemy) return;
        constexpr int hugeDamage = 1000000;  // more than any enemy's health
        Player::Instance->Stats()->SecondaryAttackDamageIncrease = hugeDamage;
        enemy->object->SetPosition(puppet->object->Position() + Vector3{0, 0, 1.5f});
        SpecialAttacks& wave = *puppet->SpecialAttack;
        wave.DoSpecialAttack = wave.WaitForMove = turn.frame < 140;
        if (turn.frame == 180)
            turn.report = enemy->Stats()->CurrentHP > -hugeDamage / 2 ? "safe" : "hurt";
    };
    CHECK(Together(plan).HistoryOf(0).starts_with("Jungle_Clearing safe "));
}

// The first player has lightning and adrenaline, and both stand close together.
TEST_CASE("Co-op skills are visible to both players, and lightning strikes once per second") {
    Together::Plan plan{{"Jungle_Clearing"}, {"Beety"}, 8};
    plan.turn = [](Together::Turn& turn) {
        auto* enemy = Scenes::FindFirst<EnemyBehavior>();
        if (turn.frame < 120 || !enemy) return;
        constexpr int hugeHealth = 1000000;
        Player& hero = *Player::Instance;
        hero.object->SetPosition({turn.player == 0 ? 4.0f : 7.0f, 0, -4});
        hero.Stats()->CurrentDamage = 0;  // nothing else does damage
        enemy->object->SetPosition({5.5f, 0, -4});
        if (turn.frame == 120) {
            GamesparksAuthenticationManager::GamesparksInitialized = true;
            for (int id : {SkillsID::LightningID, SkillsID::AdrenalineID}) {
                GamesparksData::SkillData& numbers = GamesparksData::SkillDataGS[id].SkillData;
                numbers.Radius = 5;
                numbers.TickInterval = 1;
            }
        }
        if (turn.frame == 150) enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth = hugeHealth;
        if (turn.frame == 160 && turn.player == 0)
            for (Skills skill : {Skills::Lightning, Skills::Adrenaline})
                hero.SkillControl->AddSkill(EnumToSkillConverter::ConvertEnumToSkill(&hero, skill));
        if (turn.frame != 160 + 210) return;
        auto* beam = Scenes::FindFirst<LightningEffectControl>();
        bool isSeen = beam && beam->Lightning->IsActive();
        auto effects = Scenes::FindAll<ParticleEffect>();
        auto rings = std::ranges::count_if(effects, [](ParticleEffect* effect) {
            return effect->object->name.starts_with("AdrenalineRing");
        });
        turn.report =
            Text((hugeHealth - enemy->Stats()->CurrentHP) / 200, isSeen ? "seen" : "dark", rings);
    };
    Together run(plan);
    for (int player : {0, 1}) CHECK(run.HistoryOf(player).starts_with("Jungle_Clearing 3seen2 "));
}

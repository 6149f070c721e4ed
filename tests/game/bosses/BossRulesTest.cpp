#include <doctest/doctest.h>

#include <set>

#include "engine/Random.h"
#include "engine/Text.h"
#include "engine/physics/Physics.h"
#include "engine/rendering/Drawable.h"
#include "game/GameSettings.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/economy/pickups/XP.h"
#include "tests/ParallelRunner.h"
#include "tests/TestLog.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/PauseCheck.h"
#include "tests/game/bosses/BossFight.h"

// Rules that hold for all bosses, tested at many moments of a fight to cover each of their attacks.

static std::string CheckPauses(const std::string& boss, GameState state) {
    BossFight fight(boss.c_str());
    GameSettings::GameState = state;
    TestLog log;  // hides errors, since this room lacks the object pools of shared runs
    std::string faults;
    int frame = 0;
    float length = fight.Play([&] {
        if (++frame % 120 != 0 || fight.Stage().EndStageFlag) return;
        std::string fault = CheckPause(fight, frame % 240 == 0);
        if (!fault.empty()) faults += Text(boss, fault, " at ", frame / 60, " s\n");
    });
    if (length > 120) faults += boss + " does not come out of a pause\n";
    return faults;
}

// The names of all visible objects.
static std::set<std::string> VisibleObjects() {
    std::set<std::string> names;
    for (Drawable* drawn : Scenes::FindAll<Drawable>()) {
        SceneObject* root = drawn->object;
        while (root->Parent()) root = root->Parent();
        names.insert(root->name);
    }
    return names;
}

static std::string CheckDeathAfter(int seconds, const std::string& boss) {
    BossFight fight(boss.c_str());
    fight.player.standsStill = true;
    std::set<std::string> before = VisibleObjects();
    before.insert({"Rider", "Coin(Clone)", "BossEmblem(Clone)", "ObjectPool: Footsteps",
                   "VizuPortal(Clone)"});
    int frame = 0;
    float length = fight.Play([&] {
        if (++frame < seconds * 60) return;
        for (auto& [object, enemy] : fight.Stage().EnemyDictionary)
            if (object) enemy->Stats()->CurrentHP = 0;
    });
    std::string when = Text(boss, ", dead after ", seconds, " s, ");
    if (length > float(seconds) + 5) return when + "does not let the stage end\n";
    std::string leftovers;
    bool hasCoins = false;
    auto isClean = [&] {
        hasCoins |= Scenes::FindFirst<XP>() != nullptr;
        if (Scenes::ActiveName() != "Arena_Boss") return true;
        leftovers.clear();
        for (const std::string& name : VisibleObjects())
            if (!before.contains(name) && !name.ends_with("Particles(Clone)"))
                leftovers += ' ' + name;
        return leftovers.empty() && Physics::Gravity() == Physics::DefaultGravity;
    };
    if (fight.RunUntil(isClean, 12) >= 12) return when + "leaves its gravity or" + leftovers + '\n';
    return hasCoins ? "" : when + "has no coins\n";
}

// The hero falls in the middle of an attack, and is revived.
static std::string CheckReviveAfter(int seconds, const std::string& boss) {
    BossFight fight(boss.c_str());
    PlayerParameters& hero = *fight.Hero().Stats();
    hero.CurrentDamage = 0;
    for (int frame = 0; frame < seconds * 60; ++frame) {
        hero.CurrentHP = hero.MaxHealth;
        AdvanceFrame();
    }
    hero.CurrentHP = 0;
    fight.Run(2);
    std::string when = Text(boss, ", after ", seconds, " s, ");
    if (!fight.Hero().PlayerDied) return when + "lets nobody fall\n";
    fight.Stage().DoRevive();
    fight.Run(3);  // the hero is invulnerable at first
    hero.CurrentHP = hero.MaxHealth;
    auto isHurt = [&] { return hero.CurrentHP < hero.MaxHealth; };
    return fight.RunUntil(isHurt, 25) < 25 ? "" : when + "does not fight on\n";
}

TEST_CASE("Bosses fight on after the hero has fallen and been revived") {
    ParallelRunner fights;
    for (const std::string& boss : Bosses())
        for (int seconds = 2; seconds < 14; seconds += 3)
            fights.Add([=] { return CheckReviveAfter(seconds, boss); });
    CHECK(fights.Run() == "");
}

// In shared runs, each pause restarts the bosses' behaviour trees.
TEST_CASE("Bosses stop in pauses, whatever they are doing, and go on afterwards") {
    ParallelRunner fights;
    for (const std::string& boss : Bosses())
        for (GameState state : {GameState::SinglePlayer, GameState::Multiplayer})
            fights.Add([=] { return CheckPauses(boss, state); });
    CHECK(fights.Run() == "");
}

TEST_CASE("A boss killed in mid-attack ends the stage, drops coins and leaves nothing behind") {
    ParallelRunner fights;
    for (const std::string& boss : Bosses())
        for (int seconds = 1; seconds < 20; seconds += 2)
            fights.Add([=] { return CheckDeathAfter(seconds, boss); });
    CHECK(fights.Run() == "");
}

TEST_CASE("Shots don't push bosses back") {
    Room room;
    for (const std::string& name : Bosses()) {
        CAPTURE(name);
        auto* boss = room.Put(name, {5.5f, 0, 3}, false);
        Vector3 position = boss->object->Position();
        boss->Knockback();
        room.Run(0.2f);
        CHECK(Distance(boss->object->Position().Flat(), position.Flat()) < 0.01f);
        boss->object->Destroy();
    }
}

TEST_CASE("A frozen boss does not turn its gun to a hero who walks past") {
    struct Case {
        const char *boss, *gun;
    };
    for (auto [name, gun] : {Case{"MajorHopper", "BodyToRotate"},
                             {"HopperBossForTrailer", "BodyToRotate"},
                             {"ColonelBoomer", "Hover/Lean/BodyToLean/Cabin/Cannon"}}) {
        CAPTURE(name);
        Room room({}, "Arena_Boss");
        auto* boss = room.Put(name, {5.5f, 0, 3});
        boss->Stats()->CurrentHP = boss->Stats()->MaxHealth = 100000;
        SceneObject& part = *boss->object->FindChild(gun);
        auto hasTarget = [&] { return boss->StartAttacking || !boss->BehaviourTree; };
        REQUIRE(room.RunUntil(hasTarget) < 20);
        boss->Stats()->DamageControl->AddDamage(std::make_shared<FreezeDamage>(5.0f), nullptr);
        AdvanceFrames(2);
        Vector3 direction = part.Forward();
        room.Hero().object->SetPosition({1, 0, 6});
        room.Run(1);
        CHECK(Angle(part.Forward(), direction) < 1);
    }
}

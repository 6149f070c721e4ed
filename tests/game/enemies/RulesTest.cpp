#include <doctest/doctest.h>

#include "engine/Text.h"
#include "game/GameSettings.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "tests/ParallelRunner.h"
#include "tests/TestLog.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/PauseCheck.h"
#include "tests/game/ScriptedPlayer.h"

// Rules for all kinds of enemies. Each returns what is wrong with a kind, or nothing.

static std::string CheckPauses(const std::string& kind, GameState state) {
    Template<> enemies = TemplateNamed(kind);
    if (Original(enemies)->layer == Parameters::BossLayer) return "";  // BossRulesTest covers them
    Room room({enemies, enemies}, "Arena_Party");
    GameSettings::GameState = state;
    TestLog log;  // hides errors: this room has no pool for enemies that hatch in shared runs
    for (auto& [object, enemy] : room.Stage().EnemyDictionary) enemy->Stats()->CurrentHP *= 3;
    ScriptedPlayer player;
    std::string faults;
    constexpr int maxFrames = 90 * 60, pauseInterval = 47;
    int frame = 0;
    for (; frame < maxFrames && !room.Stage().EndStageFlag; ++frame) {
        room.Hero().Stats()->CurrentHP = room.Hero().Stats()->MaxHealth;
        player.AdvanceFrame();
        if (frame % pauseInterval != 0 || room.Stage().IsPaused()) continue;
        std::string fault = CheckPause(room, frame % 2 == 0);
        if (!fault.empty()) faults += Text(kind, fault, " at ", float(frame) / 60, " s\n");
    }
    return frame < maxFrames ? faults : faults + kind + " does not come out of a pause\n";
}

static std::string CheckPausesAlone(const std::string& kind) {
    return CheckPauses(kind, GameState::SinglePlayer);
}
// In shared runs, each pause restarts the behaviour trees.
static std::string CheckPausesTogether(const std::string& kind) {
    return CheckPauses(kind, GameState::Multiplayer);
}

static void Freeze(EnemyBehavior& enemy) {
    enemy.Stats()->DamageControl->AddDamage(std::make_shared<FreezeDamage>(5.0f), nullptr);
}

static std::string CheckFrozenStandsStill(const std::string& kind) {
    Room room;
    EnemyBehavior& enemy = *room.Put(kind, {5.5f, 0, 2});
    room.Run(1);
    Freeze(enemy);
    room.Run(0.5f);
    Vector3 position = enemy.object->Position(), direction = enemy.object->Forward();
    room.Run(4);
    bool isSame = enemy.object->Position() == position && enemy.object->Forward() == direction;
    return isSame ? "" : kind + " walks or turns while it is frozen\n";
}

static std::string CheckFrozenHoldsFire(const std::string& kind) {
    Room room;
    EnemyBehavior& enemy = *room.Put(kind, {5.5f, 0, 0});
    room.RunUntil([&] { return enemy.StartAttacking; }, 6);
    room.Run(0.2f);
    Freeze(enemy);
    AdvanceFrames(2);
    for (Projectile* flying : Scenes::FindAll<Projectile>()) flying->object->Destroy();
    room.Run(4);
    return Scenes::FindFirst<Projectile>() ? kind + " shoots while it is frozen\n" : "";
}

TEST_CASE("Pausing and freezing stop every kind of enemy, whatever it is doing") {
    ParallelRunner all;
    for (const std::string& kind : EnemyKinds())
        for (auto rule :
             {CheckPausesAlone, CheckPausesTogether, CheckFrozenStandsStill, CheckFrozenHoldsFire})
            all.Add([=] { return rule(kind); });
    CHECK(all.Run() == "");
}

// Waiting times during a run. The start of each room is measured by fight_wait instead.
#define DOCTEST_CONFIG_DISABLE  // the test headers use doctest, but a benchmark runs no tests
#include "engine/navigation/Navigation.h"
#include "game/combat/PlayerParameters.h"
#include "game/stage/EndScreen.h"
#include "tests/bench/Bench.h"
#include "tests/bench/ReadyPlayer.h"
#include "tests/game/ScriptedPlayer.h"

// Plays each chapter once, without losing health, and calls `watch` in every frame of its rooms.
template <class Watch>
static void PlayChapters(Watch watch) {
    for (int chapter = 2; chapter <= 5; ++chapter) {
        ReadyPlayer session(chapter);
        ScriptedPlayer().PlayRun(60 * 60 * 15, [&] {
            if (!GameControl::Instance || !Player::Instance) return;
            PlayerParameters& stats = *Player::Instance->Stats();
            stats.CurrentHP = stats.MaxHealth;
            watch(*GameControl::Instance);
        });
    }
}

static bool IsGateOpen() {
    NavPath out = Navigation::Find(Player::Instance->object->Position(), {5.5f, 0, 11});
    return out.kind == NavPath::Kind::Complete;
}

BENCH(wait_gate, "s") {  // from the last enemy's death to the open gate, without skill choices
    int gates = 0, frames = 0;
    bool isFighting = false;
    PlayChapters([&](const GameControl& stage) {
        if (!stage.EnemyDictionary.IsEmpty()) isFighting = true;
        if (!isFighting || !stage.EnemyDictionary.IsEmpty() || stage.IsPaused()) return;
        ++frames;
        if (!stage.EndStageFlag || !IsGateOpen()) return;
        isFighting = false;
        ++gates;
    });
    return double(frames) / 60 / gates;
}

BENCH(wait_result, "s") {  // from the opening of a result to the first tap that counts
    int results = 0, frames = 0;
    bool isOpening = false;
    PlayChapters([&](const GameControl&) {
        if (!EndScreen::IsShown()) return void(isOpening = true);
        if (!isOpening) return;
        ++frames;
        if (!EndScreen::EndScreenInstance->canTap) return;
        isOpening = false;
        ++results;
    });
    return double(frames) / 60 / results;
}

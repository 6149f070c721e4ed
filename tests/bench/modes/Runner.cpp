#include "tests/game/modes/RunnerPlayer.h"

#include "tests/bench/Modes.h"

// Nothing in this mode is random, so the seed decides how long the player waits before running.
static std::function<std::optional<Vector3>()> After(unsigned seed, auto run) {
    return [left = int(seed) * 15, run]() mutable -> std::optional<Vector3> {
        GameControl* stage = GameControl::Instance.Get();
        bool isBegun = stage && !stage->IsPaused() && stage->BattleTimer > 1.2f;
        if (!isBegun || --left > 0) return Vector3{};
        return run();
    };
}
static void LookFirst(ScriptedPlayer& hands, unsigned seed) {
    auto runner = std::make_shared<RunnerPlayer>(hands.reaction);
    hands.play = After(seed, [runner] { return runner->Look(); });
}
static void OnlyRun(ScriptedPlayer& hands, unsigned seed) {
    hands.play = After(seed, [] { return RunnerPlayer::Run(); });
}
static Mode runner("runner", ChallengeRuns(2), LookFirst, OnlyRun);

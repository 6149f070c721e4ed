#include "tests/game/modes/RunnerPlayer.h"

#include "tests/bench/Modes.h"

// Nothing in this mode is random, so the seed decides how long the player waits before running.
static std::function<std::optional<Vector3>()> After(unsigned seed, auto run) {
    return [framesLeft = int(seed) * 15, run]() mutable -> std::optional<Vector3> {
        GameControl* stage = GameControl::Instance.Get();
        bool hasBegun = stage && !stage->IsPaused() && stage->BattleTimer > 1.2f;
        if (!hasBegun || --framesLeft > 0) return Vector3{};
        return run();
    };
}
static void LookFirst(ScriptedPlayer& player, unsigned seed) {
    auto runner = std::make_shared<RunnerPlayer>(player.reaction);
    player.play = After(seed, [runner] { return runner->DodgeTraps(); });
}
static void OnlyRun(ScriptedPlayer& player, unsigned seed) {
    player.play = After(seed, [] { return RunnerPlayer::Run(); });
}
static Mode runner("runner", ChallengeRuns(2), LookFirst, OnlyRun);

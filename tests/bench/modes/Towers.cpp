#include "tests/bench/Modes.h"
#include "tests/game/modes/TowerPlayer.h"

static void Build(ScriptedPlayer& player, unsigned) {
    auto builder = std::make_shared<TowerPlayer>(player.reaction);
    player.play = [builder] { return builder->Play(); };
}
static void OnlyShoot(ScriptedPlayer& player, unsigned) {
    player.play = [] { return Vector3{}; };
}
static Mode towers("towers", ChallengeRuns(1), Build, OnlyShoot);

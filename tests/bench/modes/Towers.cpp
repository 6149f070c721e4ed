#include "tests/bench/Modes.h"
#include "tests/game/modes/TowerPlayer.h"

static void Build(ScriptedPlayer& hands, unsigned) {
    auto builder = std::make_shared<TowerPlayer>(hands.reaction);
    hands.play = [builder] { return builder->Play(); };
}
static void OnlyShoot(ScriptedPlayer& hands, unsigned) {
    hands.play = [] { return Vector3{}; };
}
static Mode towers("towers", ChallengeRuns(1), Build, OnlyShoot);

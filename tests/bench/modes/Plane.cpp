#include "tests/bench/Modes.h"
#include "tests/game/modes/PlanePlayer.h"

static void LookAhead(ScriptedPlayer& player, unsigned) {
    auto pilot = std::make_shared<PlanePlayer>(player.reaction);
    player.play = [pilot] { return pilot->Fly(); };
}
static void Sway(ScriptedPlayer& player, unsigned seed) {
    player.play = [frame = int(seed) * 20]() mutable -> std::optional<Vector3> {
        bool isFlying = Player::Instance && GameControlQuarnWing::IsFlying();
        if (!isFlying || GameControl::Instance->IsPaused()) return {};
        return ++frame / 50 % 2 ? Vector3::Right() : -Vector3::Right();
    };
}
static Mode plane("plane", ChallengeRuns(7), LookAhead, Sway);

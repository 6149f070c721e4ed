#include "tests/bench/Modes.h"
#include "tests/game/modes/CartPlayer.h"

static Mode::PlayStyle As(std::optional<Vector3> (*play)()) {
    return [play](ScriptedPlayer& player, unsigned) { player.play = play; };
}
static Mode escort("cart", ChallengeRuns(6), As(CartPlayer::Escort), As(CartPlayer::StayNearCart));
static Mode fight("cart left alone", ChallengeRuns(6), As(CartPlayer::Escort),
                  As(CartPlayer::OnlyFight));

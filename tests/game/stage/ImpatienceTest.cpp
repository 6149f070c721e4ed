// Presses everything at any moment, while the connection comes and goes. A sensible player who
// takes over must then be able to play on.
#include <random>

#include "game/combat/PlayerParameters.h"
#include "game/services/PopupManager.h"
#include "tests/ParallelRunner.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/backend/TestSession.h"

namespace {
class Impatience : public TestSession {
public:
    explicit Impatience(unsigned seed) : random(seed) { REQUIRE(ReachMenu()); }

    void PressAnything(int seconds) {
        for (int frame = 0; frame < seconds * 60; ++frame) {
            if (Happens(4)) Touch();
            if (Happens(60)) Input::PostKey(Key::Escape, Happens(2));
            if (Happens(900) && Player::Instance) Player::Instance->Stats()->CurrentHP = 0;
            GameControl* stage = GameControl::Instance.Get();
            if (Happens(300) && stage && !stage->IsPaused()) stage->KillAllEnemies();
            if (Happens(1200)) backend->SetAvailable(false);
            if (Happens(200)) backend->SetAvailable(true);
            if (Happens(2000)) backend->isSlow = true;
            if (Happens(300)) ReleaseReplies();
            Advance();
        }
        backend->SetAvailable(true);
        ReleaseReplies();
        Input::PostTouch(0, {}, false);
    }

    // Returns whether the player reaches another room or the menu.
    bool CanContinue() {
        std::string scene = Scenes::ActiveName();
        for (int tries = 0; tries < 30; ++tries) {
            ScriptedPlayer hands;
            if (PopupManager::Instance) PopupManager::Instance->HideAllPopups();
            for (bool isDown : {true, false}) {  // out of a pause, or into one
                Input::PostKey(Key::Escape, isDown);
                Advance();
            }
            for (int frame = 0; frame < 400; ++frame) {
                hands.AdvanceFrame();
                if (Scenes::ActiveName() != scene) return true;
            }
        }
        return false;
    }

private:
    bool Happens(unsigned oneIn) { return random() % oneIn == 0; }
    void Touch() {
        Vector2 place{Part(), Part()};
        Input::PostTouch(0, place, true);
        if (!Happens(3)) Input::PostTouch(0, place, false);
    }
    float Part() { return float(random() % 1000) / 1000; }
    void Advance() {
        now += 2000;  // energy refills
        AdvanceFrame();
    }
    void ReleaseReplies() {
        backend->isSlow = false;
        backend->ReleaseReplies();
    }

    std::mt19937 random;
};
}  // namespace

TEST_CASE("The game can always be continued, however impatient the player was") {
    ParallelRunner players;
    for (unsigned seed = 1; seed <= 24; ++seed)
        players.Add([=] {
            Impatience player(seed);
            player.PressAnything(240);
            return player.CanContinue() ? std::string() : Text("player ", seed, " is stuck\n");
        });
    CHECK(players.Run() == "");
}

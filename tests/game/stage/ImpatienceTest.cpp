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
            if (OneIn(4)) Touch();
            if (OneIn(60)) Input::PostKey(Key::Escape, OneIn(2));
            if (OneIn(900) && Player::Instance) Player::Instance->Stats()->CurrentHP = 0;
            GameControl* stage = GameControl::Instance.Get();
            if (OneIn(300) && stage && !stage->IsPaused()) stage->KillAllEnemies();
            if (OneIn(1200)) backend->SetAvailable(false);
            if (OneIn(200)) backend->SetAvailable(true);
            if (OneIn(2000)) backend->isSlow = true;
            if (OneIn(300)) ReleaseReplies();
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
            ScriptedPlayer scriptedPlayer;
            if (PopupManager::Instance) PopupManager::Instance->HideAllPopups();
            for (bool isDown : {true, false}) {  // out of a pause, or into one
                Input::PostKey(Key::Escape, isDown);
                Advance();
            }
            for (int frame = 0; frame < 400; ++frame) {
                scriptedPlayer.AdvanceFrame();
                if (Scenes::ActiveName() != scene) return true;
            }
        }
        return false;
    }

private:
    bool OneIn(unsigned oneIn) { return random() % oneIn == 0; }
    void Touch() {
        Vector2 position{RandomFraction(), RandomFraction()};
        Input::PostTouch(0, position, true);
        if (!OneIn(3)) Input::PostTouch(0, position, false);
    }
    float RandomFraction() { return float(random() % 1000) / 1000; }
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

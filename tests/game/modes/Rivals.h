// Two who play last man standing against each other. Each one's turns tell how it ended
// for him.
#pragma once

#include "engine/Random.h"
#include "engine/Text.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/PlayerParameters.h"
#include "game/modes/RivalControl.h"
#include "game/stage/DeathScreen.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/multiplayer/Together.h"

inline void TellEnd(Together::Turn& now) {
    bool isLost = DeathScreen::Instance && DeathScreen::Instance->IsInitialized;
    auto* stage = dynamic_cast<RivalControl*>(GameControl::Instance.Get());
    bool isWon =
        stage && stage->HasStarted() && stage->RivalsLeft() == 0 && stage->IsStageFinished();
    if (isLost || isWon) now.told = isLost ? "lost" : "won";
}

// One of them is sensible, the other one stands still and shoots.
inline Together::Plan Rivals(const char* room, int sensible, unsigned seed) {
    Together::Plan plan{{room}, {}, 420};
    plan.isPlayed = true;
    plan.turn = [=, isReady = false](Together::Turn& now) mutable {
        if (now.frame == 1) {
            Chance().Seed(seed * 2 + unsigned(now.player));
            now.hands.reaction = 15;
            now.hands.standsStill = now.player != sensible;
            for (int id = 1; id < 100; ++id) GamesparksData::EnemyDataGS[id].XP = 10;
        }
        // Without the backend's table enemies are weaker than they are.
        bool isFight = GameControl::Instance && GameControl::Instance->NumberOfEnemies > 0;
        if (isFight && !std::exchange(isReady, true)) {
            PlayerParameters& stats = *Player::Instance->Stats();
            stats.MaxHealth = stats.CurrentHP = RivalControl::Health * 6 / 10;
        }
        if (!now.told.empty()) return;
        TellEnd(now);
        if (!now.told.empty()) now.told += Text(now.frame / 60);
    };
    plan.ways[sensible] = Text(room, " won");
    plan.ways[1 - sensible] = Text(room, " lost");
    return plan;
}

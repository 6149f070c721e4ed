// A player in the menu who plays events and challenges, shortened to one room.
#pragma once

#include "game/combat/PlayerParameters.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/menu/Menu.h"

class ShortRuns : public Menu {
public:
    // Leaves only the first room, which has no enemies.
    static void Shorten(std::vector<GamesparksData::LevelData>& levels) {
        levels.resize(1);
        levels[0].IsFinalLevel = true;
    }
    template <class Condition>
    bool PlayUntil(Condition isReached, bool isLost = false) {
        for (int frames = 60 * 60; frames > 0 && !isReached(); --frames) {
            player.AdvanceFrame();
            if (!isLost || !Player::Instance || GameControl::Instance->IsPaused()) continue;
            GamesparksData::PlayerData.RemainingRevives = 0;
            GamesparksData::PlayerData.ReviveRunes = 0;
            Player::Instance->Stats()->CurrentHP = 0;
        }
        return isReached();
    }
    void PlayToMenu(bool isLost = false) {
        AdvanceFrames(60);
        REQUIRE(Scenes::ActiveName() == "Arena_Start");
        REQUIRE(PlayUntil([] { return Scenes::ActiveName() == "MenuScene"; }, isLost));
        AdvanceFrames(40);
        PopupManager::Instance->HideAllPopups();
    }

private:
    ScriptedPlayer player;
};

// Starts the next run as soon as the menu scene has loaded.
#pragma once

#include "engine/Component.h"
#include "game/backend/GamesparksData.h"

class RunStart : public Component {
protected:
    void OnFirstFrame() override { StartRoutine(Start()); }

private:
    Routine Start();

    std::vector<GamesparksData::LevelData> levels;  // where the backend has told none
    int enemyDamage = 60;
};

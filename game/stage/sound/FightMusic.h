// Matches the music to the fight: drums join in as it goes on, and a second voice when it is nearly
// won.
#pragma once

#include "engine/Component.h"

class GameControl;

class FightMusic : public Component {
    void OnLateFrame() override;
    int ChooseIntensity(const GameControl& stage);

    int maxEnemies = 0;  // enemies at once in this fight
};

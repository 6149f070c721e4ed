// The power-ups chosen before a run. Their price is set aside at once and paid when the run begins.
#pragma once

#include <vector>

#include "engine/Object.h"
#include "game/Enumerations.h"

class PlayerBehavior;

class PowerUpControl {
public:
    static void SelectPowerUp(PowerUps kind, int price);
    static void DeselectPowerUp(PowerUps kind, int price);
    static void Refund();  // refunds them when no run begins
    static void ResetPowerups();

    static void StartRun(Ref<PlayerBehavior> hero);

private:
    struct Choice {
        PowerUps kind{};
        bool isRefunded = false;
    };
    static void ActivateAllPowerups(PlayerBehavior& owner);

    static inline std::vector<Choice> _selectedPowerUps;
};

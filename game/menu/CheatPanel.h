// Cheats for developers, refused in the live project.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"
#include "game/Enumerations.h"

class DropDown;

class CheatPanel : public Component {
public:
    void OnSetWheelProgressClick();
    void GetCoins();
    void GetDiamonds();
    void GetEnergy();
    void GetTickets();
    void GetReviveRunes();
    void ReloadGame();
    void OnCloseButtonClick();

protected:
    void OnFirstFrame() override;

private:
    static void Credit(CurrencyType currency, int amount);
    Ref<DropDown> _wheels;
};

// Hides its object in the live project.
class IsLiveBuildCheck : public Component {
protected:
    void OnFirstFrame() override;
};

class DieButton : public Component {
public:
    void Die();
    void AddInvincibility();
};

// What the game's makers give themselves. The backend honours it only in their own project.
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

// Takes its object out of the players' game.
class IsLiveBuildCheck : public Component {
protected:
    void OnFirstFrame() override;
};

class DieButton : public Component {
public:
    void Die();
    void AddInvincibility();
};

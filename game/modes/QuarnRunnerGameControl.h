// The runner: lanes full of traps, one life, nobody to fight.
#pragma once

#include "game/stage/GameControl.h"

class HealthBarFlash;
class Image;
class Label;

class QuarnRunnerGameControl : public GameControl {
public:
    static constexpr int Health = 1000;  // whatever the hero's equipment

    bool OffersSkills() const override { return false; }

protected:
    void OnFirstFrame() override;

private:
    Routine Begin();
};

// Lights up when the hero reaches it, with a higher note than the lane before.
class RunnerLane : public Component {
protected:
    void OnFrame() override;

private:
    float pitch = 1;
    bool isReached = false;
    float light = 0;
};

// The runner's health and name, at the top of the screen.
class GantletHPBar : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Image> _gantletHpSliderBar;
    Ref<Label> _playerName;
    Ref<HealthBarFlash> flash;
    int shownHealth = 0;
};

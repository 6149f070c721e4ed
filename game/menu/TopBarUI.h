// No scene of the game uses these: a top bar for pages outside the menu, with level, energy, coins
// and gems, but without the earnings of the last run. The menu itself uses TopBarUiNew.
#pragma once

#include "engine/Component.h"
#include "game/menu/CoinCount.h"

class Animator;
class Image;
class Label;

class TopBarUI : public Component {
public:
    void UpdateAll();  // even what hasn't changed
    void UpdateUI();
    void CheckCoins();
    void HasUnspentTalentPoints();  // shows or hides the hint that a talent can be bought

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void ResetValues();
    void CoinsUpdateUI();

    Ref<Animator> CoinsAnimator;
    float EnergyFillSpeed = 5;  // fraction of the missing part per second
    Ref<Label> LevelText, EnergyText, CoinText, DiamondText;
    Ref<Image> EnergyFill;
    Ref<SceneObject> TalentHighlighObject;

    static inline int _previousNumberOfCoins = -1;  // shared with the bar of the previous page
    int _previousNumberOfDiamonds = -1, _previousNumberOfEnergy = -1, _previousPlayerLevel = -1;
    CoinCount counting;
};

// Updates all such bars of a scene at once.
class TopBarControl : public Component {
public:
    static inline Ref<TopBarControl> Instance;
    void UpdateTopBar();

protected:
    void OnFirstFrame() override { Instance = this; }

private:
    std::vector<Ref<TopBarUI>> _topBars;
};

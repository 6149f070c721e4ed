// The menu's top bar: level, energy, coins and gems. Whatever the player gains flies there, and is
// counted when it arrives.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/menu/CoinCount.h"

class Animator;
class Image;
class Label;
class RewardImageInstantiator;

class TopBarUiNew : public Component {
public:
    static inline Ref<TopBarUiNew> Instance;
    static constexpr int FullEnergy = 20;

    // Gains are counted only when the menu has come to rest.
    bool CanCheckChangesOnTopBar = false, CheckIfTutorialFinished = false;
    // What it writes, for copies.
    Ref<Label> LevelText, EnergyText, CoinText, DiamondText;
    Ref<SceneObject> TimerEnergyText;
    Ref<Image> LevelFill, EnergyFill;

    // A new item flies from its card to the equipment's tab.
    void SendToEquipment(const SceneObject& card, const SpriteName& item);
    bool IsCounting() const;  // or will, what the player has gained
    void UpdateUI();
    void CheckCoins();
    void CheckTopBarChanges();
    void HasUnspentTalentPoints();  // shows or hides the hint that a talent can be bought
    void OnEnergyButtonClick();
    void OnGemsButtonClick();  // to where they are sold
    static void ShowTalentHint(SceneObject& hint, bool mayShow);

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void DelayForBools();
    void Hush();
    bool MayCountGains() const;
    void ShowLastVisit();
    void ShowPresent();
    void ShowLevel(int level);
    void ShowCoins(int coins);
    void ShowEnergy();
    void ShowDiamonds();
    void CountEnergy();
    void RiseOverPopups();

    void CoinsUpdateUI();
    void EndCounting();

    bool IsLevelBehind() const;
    void SetFillAmmount();
    void FillLevel();
    bool FillTowards(float target);  // true when it is there
    void EndFillAnimation();

    Ref<Animator> CoinsAnimator, ProgressAnimator;
    float LerpSpeed = 0.9f, EnergyFillSpeed = 0.5f;  // parts of the bar a second
    Ref<SceneObject> TalentHighlighObject;
    Ref<RewardImageInstantiator> energySpray, itemSpray;

    // What was shown last: some of it by the bar of the menu visit before.
    static inline int _previousNumberOfCoins = -1, _previousPlayerLevel = -1;
    static inline float _previousFillAmount = 0;
    int _previousNumberOfDiamonds = -1, _previousNumberOfEnergy = -1;
    int countedEnergy = 0;  // without what still flies

    CoinCount counting;
    float timeOnTop = 0;  // seconds that it still lies over popups
    int usualPlace = 0;   // among the canvas's parts

    bool _inMenuScene = false;
    bool _isFirstVisit = false;  // shows what the tutorial has brought
    float _delayForTopBarChanges = 1;
    bool _coinChanged = false, _coinAnimOn = false;
    bool isFillDue = false, _doProgressAnimOnce = false;  // there is new experience
    float _timeForProgresBarAnim = 0;
};

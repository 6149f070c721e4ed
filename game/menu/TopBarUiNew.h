// The menu's top bar: level, energy, coins and gems. Whatever the player gains flies there, and is
// counted up when it arrives.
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

    // Gains are counted only once the menu has settled.
    bool CanCheckChangesOnTopBar = false, CheckIfTutorialFinished = false;
    // Its contents, read by copies of the bar.
    Ref<Label> LevelText, EnergyText, CoinText, DiamondText;
    Ref<SceneObject> TimerEnergyText;
    Ref<Image> LevelFill, EnergyFill;

    // Lets a new item fly from its card to the equipment tab.
    void SendToEquipment(const SceneObject& card, const SpriteName& item);
    bool IsCounting() const;  // also true while gains are still waiting to be counted
    void UpdateUI();
    void CheckCoins();
    void CheckTopBarChanges();
    void HasUnspentTalentPoints();  // shows or hides the hint that a talent can be bought
    void OnEnergyButtonClick();
    void OnGemsButtonClick();  // opens the gem offers
    static void ShowTalentHint(SceneObject& hint, bool mayShow);

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void DelayForBools();
    void StopCountingEffects();
    bool CanCountGains() const;
    void ShowPreviousValues();
    void ShowCurrentValues();
    void ShowLevel(int level);
    void ShowCoins(int coins);
    void ShowEnergy();
    void ShowDiamonds();
    void CountEnergy();
    void BringAbovePopups();

    void CoinsUpdateUI();
    void EndCounting();

    bool IsLevelOutdated() const;
    void SetFillAmmount();
    void FillLevel();
    bool FillTowards(float target);  // true once it gets there
    void EndFillAnimation();

    Ref<Animator> CoinsAnimator, ProgressAnimator;
    float LerpSpeed = 0.9f, EnergyFillSpeed = 0.5f;  // fractions of the bar per second
    Ref<SceneObject> TalentHighlighObject;
    Ref<RewardImageInstantiator> energySpray, itemSpray;

    // The values shown last. The static ones are kept from the previous visit to the menu.
    static inline int _previousNumberOfCoins = -1, _previousPlayerLevel = -1;
    static inline float _previousFillAmount = 0;
    int _previousNumberOfDiamonds = -1, _previousNumberOfEnergy = -1;
    int countedEnergy = 0;  // without what is still flying here

    CoinCount counting;
    float timeOnTop = 0;       // seconds left above the popups
    int normalChildIndex = 0;  // index among the canvas's children

    bool _inMenuScene = false;
    bool _isFirstVisit = false;  // counts up what was earned in the tutorial
    float _delayForTopBarChanges = 1;
    bool _coinChanged = false, _coinAnimOn = false;
    bool isFillDue = false, _doProgressAnimOnce = false;  // new experience is still to be shown
    float _timeForProgresBarAnim = 0;
};

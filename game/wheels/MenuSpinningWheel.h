// The menu's lucky wheel. The reward is already picked when the player pays for the spin.
#pragma once

#include "engine/Component.h"
#include "game/backend/GamesparksManager.h"
#include "game/wheels/LuckyWheel.h"

class ScrollItem;

class MenuSpinningWheel : public Component {
public:
    void SetUpRewardsList();  // opens the screen, once the rewards have arrived
    void GoBack();

    void SpinWheelForAd();
    void SpinTheWheelForGems();
    void SpinTheWheelForEnergy();
    void SpinTheWhell();          // call once it is paid for
    void PrepareButtonForSpin();  // after a video has ended or could not be shown

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override { PrepareButtonForSpin(); }
    void OnFrame() override;

private:
    void Show();
    void OnShown();
    void AskForRewards();
    void GenerateScrollsResponse(const BackendReply& reply);
    static bool IsPaying();
    bool CanStartPayment();
    Routine Spin();
    void Grant(const Reward& reward) const;
    void ShowCard(const Reward& reward) const;

    Ref<LuckyWheel> SpinWheel;
    Ref<SceneObject> StartSpinningButton;         // holds all buttons that pay for a spin
    Ref<SceneObject> ButtonForAd, ButtonForGems;  // only one of them is active
    Ref<SceneObject> GoBackButton;
    Ref<SceneObject> doubled;  // says that all rewards are doubled
    ::SpinningWheelType SpinningWheelType = ::SpinningWheelType::MenuSpinningWheel;

    std::vector<Reward> ListOfRewards;   // empty from a spin until the backend has answered
    std::vector<Reward> pendingRewards;  // waiting for that answer
    int _priceMultiplayer = 1;           // multiplies the amounts of pendingRewards
    int _rewardIndexToGive = 0;
    std::shared_ptr<ScrollItem> blueprints;  // what the blueprint reward stands for
    bool isOpening = false;
    bool isWatching = false;        // a video that pays for the spin
    bool _ifButtonClicked = false;  // a spin is paid for, but hasn't begun
    bool isSpinning = false;
};

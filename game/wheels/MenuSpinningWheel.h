// The lucky wheel of the menu. Its reward is drawn before anybody pays for the spin, and waits
// there until then.
#pragma once

#include "engine/Component.h"
#include "game/backend/GamesparksManager.h"
#include "game/wheels/LuckyWheel.h"

class ScrollItem;

class MenuSpinningWheel : public Component {
public:
    void SetUpRewardsList();  // opens it, as soon as there are rewards on it
    void GoBack();

    void SpinWheelForAd();
    void SpinTheWheelForGems();
    void SpinTheWheelForEnergy();
    void SpinTheWhell();          // is paid
    void PrepareButtonForSpin();  // a video is over, or did not come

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
    bool MayPay();
    Routine Spin();
    void Grant(const Reward& reward) const;
    void ShowCard(const Reward& reward) const;

    Ref<LuckyWheel> SpinWheel;
    Ref<SceneObject> StartSpinningButton;         // all that pay for a spin
    Ref<SceneObject> ButtonForAd, ButtonForGems;  // one of them is there
    Ref<SceneObject> GoBackButton;
    Ref<SceneObject> doubled;  // tells that all rewards are
    ::SpinningWheelType SpinningWheelType = ::SpinningWheelType::MenuSpinningWheel;

    std::vector<Reward> ListOfRewards;  // none from a spin until the backend has answered
    std::vector<Reward> comingRewards;  // without its answer
    int _priceMultiplayer = 1;          // of theirs
    int _rewardIndexToGive = 0;
    std::shared_ptr<ScrollItem> blueprints;  // that one of them stands for
    bool isOpening = false;
    bool isWatching = false;        // a video that pays
    bool _ifButtonClicked = false;  // a spin is paid, and has not begun
    bool isSpinning = false;
};

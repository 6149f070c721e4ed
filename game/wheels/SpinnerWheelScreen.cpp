#include "game/wheels/SpinnerWheelScreen.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Player.h"
#include "game/economy/pickups/XP.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/multiplayer/WaitPlayerAbsence.h"
#include "game/onboarding/TutorialManager.h"
#include "game/platform/AdLimits.h"
#include "game/platform/RewardedAds.h"
#include "game/services/LocalizationController.h"
#include "game/services/ScreenControl.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/Skill.h"
#include "game/skills/SkillDescriptionScreen.h"
#include "game/stage/Portals.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/RunLuck.h"
#include "game/stage/RunReport.h"
#include "game/stage/StageQuestion.h"
#include "game/wheels/SpinnerWheel.h"

DESCRIBE(SpinnerWheelScreen, Component, SpinWheel, StartSpinningButton, GoBackButton, TimerText,
         GlowImage)
DESCRIBE(SpinnerWheelRightShower, Component, SpinnerWheels, SpinTheWhell, SpinWheelForAd, GoBack)

static constexpr float SpinTimeLimit = 5.5f;  // seconds left for the player who spins second

void SpinnerWheelRightShower::Show(const char* screenName, SpinnerWheel& wheel) {
    SceneObject* found = Scenes::Find(screenName);
    if (auto* holder = found ? found->Get<SpinnerWheelRightShower>() : nullptr)
        holder->ActivateSpinnerWheel(wheel);
}

void SpinnerWheelRightShower::ActivateSpinnerWheel(SpinnerWheel& newWheel) {
    wheel = &newWheel;
    isSpun = RunRandom::Luck.WheelSpins == 2;  // the game was closed right after the video
    for (auto& style : SpinnerWheels) style->object->SetActive(false);
    screen = SpinnerWheels[size_t(wheel->Type)];
    screen->object->SetActive(true);
    wheel->ChooseSkills();
    screen->SpinWheel->SetReawards(wheel->ListOfRewards, wheel->RewardIndexToGive, true);
    ScreenControl::Instance->ShowScreen(std::string(object->name));
    StopRoutine(play);
    play = StartRoutine(Play());
}

// ---- A spin ----

Routine SpinnerWheelRightShower::Play() {
    co_await ShowButtons();
    co_await WaitForSpin();
    screen->StartSpinningButton->SetActive(false);
    screen->GoBackButton->SetActive(false);
    screen->GlowImage->SetActive(false);
    screen->SpinWheel->Spin();
    co_await Until([luckyWheel = screen->SpinWheel] { return !luckyWheel->IsSpinning(); });
    if (PhotonNetworkExtension::HasPartner())
        PhotonNetworkExtension::RPC("FinishWithSpinnerWheel", RpcTarget::Others, {},
                                    GameManagerForMultiplayer::Instance->photonView);
    co_await WaitForPartner();
    co_await Seconds(0.5f);  // lets the player see the reward
    // If another screen has replaced this one, that comes first.
    co_await Until([shown = Ref(object->Get<CustomScreen>())] { return shown->IsOpen(); });
    Finish(*screen->SpinWheel->Won());
}

Routine SpinnerWheelRightShower::ShowButtons() {
    bool isFirstEver = bool(TutorialManager::Instance);
    screen->TimerText->object->SetActive(false);
    screen->StartSpinningButton->SetActive(false);
    screen->GoBackButton->SetActive(false);
    CanvasMotion::Grow(*screen->SpinWheel->object);
    co_await Seconds(0.3f);
    screen->GlowImage->SetActive(isFirstEver);
    screen->StartSpinningButton->SetActive(true);
    CanvasMotion::Grow(*screen->StartSpinningButton);
    if (wheel && wheel->ForAd)
        StartRoutine(ShowCloseButton());
    else
        screen->GoBackButton->SetActive(!isFirstEver && !PhotonNetworkExtension::HasPartner());
}

// Delayed, so that a second tap on the first wheel's button doesn't close this screen.
Routine SpinnerWheelRightShower::ShowCloseButton() {
    co_await Seconds(1);
    if (!isSpun) screen->GoBackButton->SetActive(true);
}

// Once the partner has finished, the wheel spins by itself after a few seconds.
Routine SpinnerWheelRightShower::WaitForSpin() {
    for (float left = SpinTimeLimit; !isSpun && left > 0; co_await NextFrame()) {
        bool hasPartnerFinished = !wheel || wheel->IfOtherPlayerFinish;
        if (hasPartnerFinished && !WaitPlayerAbsence::IsShown()) left -= FrameTime();
    }
    isSpun = true;
}

Routine SpinnerWheelRightShower::WaitForPartner() {
    constexpr float maxWait = 20;
    for (float waited = 0; waited < maxWait;) {
        if (!wheel || wheel->IfOtherPlayerFinish || !PhotonNetworkExtension::HasPartner()) break;
        if (!WaitPlayerAbsence::IsShown()) waited += FrameTime();
        ShowWaiting(SpinTimeLimit - waited);
        co_await NextFrame();
    }
    screen->TimerText->object->SetActive(false);
}

void SpinnerWheelRightShower::ShowWaiting(float secondsLeft) const {
    screen->TimerText->object->SetActive(true);
    screen->TimerText->SetText(
        secondsLeft > 0 ? Text(RoundToInt(secondsLeft))
                        : LocalizationController::GetSingleText("Spinning_Wheel_Multiplayer"));
}

void SpinnerWheelRightShower::SpinTheWhell() {
    isSpun = true;
    if (wheel && wheel->ForAd) RunRandom::Luck.WheelSpins = 2;
}

void SpinnerWheelRightShower::SpinWheelForAd() {
    if (!isSpun) RewardedAds::Show(AdPlacementIds::SPINNING_WHEEL, EnergyAdLimit);
}

void SpinnerWheelRightShower::GoBack() {
    bool isPaidFor = isSpun || RewardedAds::IsWatching;
    if (isPaidFor || !object->Get<StageQuestion>()->Answer()) return;
    StopRoutine(play);
    if (wheel) wheel->object->Destroy();
}

// ---- The reward ----

static bool IsPortal(const Reward& reward) {
    using enum GenericRewardType;
    return reward.RewardType == GoodPortal || reward.RewardType == BadPortal ||
           reward.RewardType == EpicBadPortal;
}

// The stage resumes before the reward is given, because a portal pauses it again.
void SpinnerWheelRightShower::Finish(const Reward& won) {
    object->Get<StageQuestion>()->Answer();
    if (TutorialManager::Instance) TutorialManager::Instance->SpinnerWheelDone = true;
    GiveReward(won);
    if (!IsPortal(won) && OfferAdSpin()) return;
    if (wheel) wheel->object->Destroy();
}

void SpinnerWheelRightShower::GiveReward(const Reward& won) {
    using enum GenericRewardType;
    GenericRewardManager& rewards = *GenericRewardManager::Instance;
    Player& hero = *Player::Instance;
    Vector3 position = (wheel ? wheel->object : hero.object)->Position();
    constexpr int pieces = 4;
    constexpr const char* reason = "SPINNING_WHEEL_REWARDS";
    switch (won.RewardType) {
        case Skill:
        case AngelSkill:
            rewards.GiveReward(won.RewardType, won.SkillReward->SkillEnum, hero);
            if (PhotonNetworkExtension::HasPartner())
                PlayerObservable::NotifyPartner("SpinnerWheelRewardSkillEffect");
            StartRoutine(ShowSkill(won.SkillReward));
            return;
        case Heal:
            Sound::Play("Heal");
            return rewards.GiveReward(Skill, Skills::Heal, hero);
        case Coin:
            Sound::Play("CollectReward");
            XP::Scatter(PrefabManager::Instance->XPPrefab, pieces, position);
            if (wheel && wheel->ForAd)
                return RunReport::Pay(RunReport::Prize(CurrencyType::Coins, won.Ammount, reason));
            return ExperienceLevelController::Instance->AddExperience(float(won.Ammount), false);
        case Diamond:
            Sound::Play("CollectReward");
            XP::Scatter(PrefabManager::Instance->DiamondPrefab, pieces, position);
            return RunReport::Pay(RunReport::Prize(CurrencyType::Diamond, won.Ammount, reason));
        case GoodPortal:
        case BadPortal:
        case EpicBadPortal:
            GamesparksData::SpinningWheelData::ReduceChanceForBonusLevels();
            RunRandom::Luck.HasHadPortal = true;
            Sound::Play("Skill_Click");
            if (GameSettings::IsSinglePlayer())
                GoodPotral::Open(won.RewardType == GoodPortal, won.RewardType == EpicBadPortal
                                                                   ? BonusLevelType::Epic
                                                                   : BonusLevelType::Regular);
            return;
        default:
            return;
    }
}

// Waits for the second spin, if there is one.
Routine SpinnerWheelRightShower::ShowSkill(std::shared_ptr<::Skill> skill) {
    co_await Until([] { return !ScreenControl::Instance->HasOpenQuestion(); });
    SkillDescriptionScreen::Instance->ShowSkill(*skill);
}

bool SpinnerWheelRightShower::OfferAdSpin() {
    bool canWatch = wheel && wheel->AdSpinnerWheel && !wheel->ForAd &&
                    GameSettings::IsSinglePlayer() && EnergyAdLimit.GetRemainingAds() > 0 &&
                    RewardedAds::IsAvailable(AdPlacementIds::SPINNING_WHEEL);
    if (!canWatch) return false;
    wheel->FillForAd();
    Show("AdSpinnerWheel", *wheel);
    return true;
}

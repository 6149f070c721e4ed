#include "game/economy/rewards/FyberRewardListener.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/combat/Player.h"
#include "game/economy/rewards/FyberRewardManager.h"
#include "game/platform/AnalyticsManager.h"
#include "game/platform/RewardedAds.h"
#include "game/services/InGameEvents.h"
#include "game/services/MusicSettingsController.h"
#include "game/services/PopupManager.h"
#include "game/skills/encounters/TotemWatchAdScreen.h"
#include "game/stage/GameControl.h"
#include "game/stage/ReviveScreen.h"
#include "game/stage/StagePause.h"
#include "game/stage/sound/OneTimeSound.h"
#include "game/wheels/MenuSpinningWheel.h"

using Ids = AdPlacementIds;

FyberRewardListener FyberRewardListener::Instance;
static const bool listenerStartsOver = AtStartOver([] { FyberRewardListener::Instance = {}; });

void FyberRewardListener::OnShow(const std::string&, const ImpressionData& impression) {
    _impressionData = impression;
    MuteGame();
}

void FyberRewardListener::OnCompletion(const std::string& placement, bool userRewarded) {
    RewardedAds::IsWatching = false;
    if (userRewarded) {
        if (placement == Ids::TEMPLEROOM_REWARD && TotemWatchAdScreen::Instance && Player::Instance)
            TotemWatchAdScreen::Instance->PlayAnimAfterReward();
        InGameEvents::AdWatched(placement);
        FyberRewardManager::Instance().GiveAdReward(placement);
        LogAdWatchedToAnalytics(placement, true);
    } else {
        LogAdWatchedToAnalytics(placement, false);
        if (PopupManager::Instance) RewardedAds::ShowNoVideoMessage();
        OfferAgain(placement);
    }
    RestoreVolumes();
}

void FyberRewardListener::OnShowFailure(const std::string& placement) {
    RewardedAds::IsWatching = false;
    RewardedAds::ShowNoVideoMessage();
    OfferAgain(placement);
    if (placement == Ids::TEMPLEROOM_REWARD && TotemWatchAdScreen::Instance)
        TotemWatchAdScreen::Instance->OfferGift(true);
    RestoreVolumes();
}

void FyberRewardListener::OfferAgain(const std::string& placement) {
    if (auto* wheel = Scenes::FindFirst<MenuSpinningWheel>()) wheel->PrepareButtonForSpin();
    if (placement == Ids::REVIVE_REWARD && Player::IsDown() && ReviveScreen::Instance)
        ReviveScreen::Instance->StartCountdown = true;
}

// ---- Sound ----

void FyberRewardListener::MuteGame() {
    auto* settings = MusicSettingsController::Instance.Get();
    if (!settings || savedVolumes) return;
    savedVolumes = {settings->MusicVolume, settings->SoundVolume};
    settings->SetMusicVolume(0);
    settings->SetSoundVolume(0);
}

// Whatever the player has switched off stays silent, but gets its volume back for later.
void FyberRewardListener::RestoreVolumes() {
    auto* settings = MusicSettingsController::Instance.Get();
    if (!settings || !savedVolumes) return;
    settings->MusicVolume = savedVolumes->music;
    settings->SoundVolume = savedVolumes->sound;
    settings->SwichMusic(settings->musicActive);
    settings->SwichSound(settings->soundActive);
    savedVolumes.reset();
    if (IsStagePaused() && OneTimeSound::Instance)
        OneTimeSound::Instance->AudioControllerVolumeOff();
}

// ---- Analytics ----

struct AdName {
    std::string name, resource, amount;
};

static AdName NameOfAd(const std::string& placement) {
    static const std::map<std::string, AdName> names{
        {Ids::REVIVE_REWARD, {"revive", "", "1"}},
        {Ids::ENERGY_REWARD, {"free_energy", "", "not_defined"}},
        {Ids::CHEST_REWARD, {"free_chest", "chest", "1"}},
        {Ids::MENU_SPINNING_WHEEL, {"lucky_spin", "", "1"}},
        {Ids::DOUBLE_CHAPTER_REWARD, {"double_gold", "gold", "not_defined"}},
        {Ids::FREECOINS_REWARD, {"free_coins", "", "100"}},
        {Ids::FREEGEMS_REWARD, {"free_gems", "", "3"}},
        {Ids::FREEMATERIALS_REWARD, {"free_materials", "", "not_defined"}},
        {Ids::TEMPLEROOM_REWARD, {"temple_room", "", "1"}},
        {Ids::REROLSKILL_REWARD, {"rerol_skill", "", "1"}},
    };
    auto known = names.find(placement);
    AdName ad = known == names.end() ? AdName{placement, "", "not_defined"} : known->second;
    if (placement == Ids::DOUBLE_CHAPTER_REWARD && GameControl::Instance)
        ad.amount = Text(2 * GameControl::Instance->CoinsCollected);
    return ad;
}

void FyberRewardListener::LogAdWatchedToAnalytics(const std::string& placement,
                                                  bool isCompleted) const {
    using SinkSources = std::vector<AnalyticsHelperClasses::SinkSource>;
    constexpr const char* unknown = "not_determined";
    ImpressionData paid = _impressionData.value_or(ImpressionData{unknown, unknown, unknown});
    AdName ad = NameOfAd(placement);
    SinkSources sink{{"money", paid.PlacementType, paid.NetPayout, paid.Currency}};
    SinkSources source{{ad.resource, ad.resource, ad.amount, "unit"}};
    AnalyticsManager::LogEvent("iaa_" + ad.name,
                               {{"sink", WriteField(sink).Write()},
                                {"source", WriteField(source).Write()},
                                {"is_completed", int(isCompleted)}},
                               true);
}

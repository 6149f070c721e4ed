#include "game/economy/rewards/FyberRewardManager.h"

#include "engine/Scenes.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerFlash.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/shop/ShopReplies.h"
#include "game/economy/shop/ShopScreenController.h"
#include "game/equipment/NotificationManager.h"
#include "game/items/ItemManager.h"
#include "game/menu/ButtonControl.h"
#include "game/platform/AdLimits.h"
#include "game/platform/AnalyticsManager.h"
#include "game/platform/RemainingAdsTexts.h"
#include "game/platform/RewardedAds.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/skills/SkillControl.h"
#include "game/skills/encounters/TotemWatchAdScreen.h"
#include "game/stage/EndScreen.h"
#include "game/stage/GameControl.h"
#include "game/stage/RunReport.h"
#include "game/wheels/MenuSpinningWheel.h"
#include "game/wheels/SpinnerWheelScreen.h"

using Codes = GamesparksShortCodes;
using GamesparksData::GameSettingsGS;
using GamesparksData::PlayerData;
using GamesparksData::UserData;
using Handler = GamesparksManager::ResponseHandler;

// ---- Shared helpers ----

template <class AdsText>
static void UpdateTexts() {
    for (AdsText* text : Scenes::FindAll<AdsText>()) text->UpdateText();
}

// A video watched to the end is always rewarded, even if the connection was lost meanwhile.
static void Credit(CurrencyType currency, int amount, const char* reason, Handler credited) {
    RunReport::Pay(RunReport::Prize(currency, amount, reason), credited);
}

// ---- During a run ----

static void ReviveAdReward() {
    GameControl* stage = GameControl::Instance.Get();
    if (!stage || !Player::Instance) return;
    stage->PlayerClickRevive = true;
    stage->DoRevive();
    PlayerFlash::Enabled = true;
    if (GameSettings::IsSinglePlayer())
        AnalyticsManager::LogEvent("battle_revive", "battle_revive_reason", "iaa");
    GameSettings::ReviveAdWatched = true;
}

static void SpinningWheelReward() {
    EnergyAdLimit.AdWatched();
    UpdateTexts<RemainingAdsTextEnergy>();
    SceneObject* wheel = Scenes::Find("AdSpinnerWheel");
    if (auto* holder = wheel ? wheel->Get<SpinnerWheelRightShower>() : nullptr)
        holder->SpinTheWhell();
}

// Paid out together with the run's own coins when the result screen is closed.
static void DoubleChapterReward() {
    if (GameControl::Instance) RunReport::AddPendingCoins(GameControl::Instance->CoinsCollected);
    if (!EndScreen::EndScreenInstance) return;
    EndScreen::EndScreenInstance->UpdateLootDisplay();
    EndScreen::EndScreenInstance->WatchAdButtonOFF();
}

static void TempleRoomReward() {
    TotemWatchAdScreen* totem = TotemWatchAdScreen::Instance.Get();
    if (!totem || !Player::Instance) return;
    Player::Instance->SkillControl->AddSkill(totem->ChanseForSkill == 1 ? Skills::MaxHP
                                                                        : Skills::WeaponPowerMajor);
    totem->OnClosePopupButtonClick();
}

static void RerolskillReward() {
    NewLevelUpScreenRegular* levelUp = NewLevelUpScreenRegular::Instance.Get();
    if (!levelUp) return;
    levelUp->InitializeScreen();
    levelUp->WatchAdButtonOFF();
}

// ---- In the menu ----

static void EnergyReward() {
    if (!IsSignedIn()) return;
    int amount = GameSettingsGS.VideoEnergy;
    Credit(CurrencyType::Energy, amount, "AD_WATCHED", UserData::CreditDebitCurrencyResponse);
    EnergyAdLimit.AdWatched();
    UpdateTexts<RemainingAdsTextEnergy>();
    if (PopupManager::Instance) PopupManager::Instance->HideAllPopups();
    CoinAndDiamondScreen::ShowReward("Energy", LocalizationController::GetSingleText("Shop_Energy"),
                                     amount);
}

static void ChestReward() {
    Json purchase{{"VG_SHORT_CODE", "VG_COMMON_CRATE_KEY"},
                  {"VG_CURRENCY_TYPE", 1},
                  {"PURCHASE_TYPE", "Crate"},
                  {"CRATE_TYPE", int(CrateType::Common)}};
    GamesparksManager::RunWhenOnline([purchase] {
        GamesparksManager::Instance.LogEventRequest("BUY_VIRTUAL_GOOD", Codes::E_DATA, purchase,
                                                    BuyCrateResponse);
    });
}

static void MenuSpinningWheelReward() {
    GamesparksManager::RunWhenOnline([] {
        if (auto* wheel = Scenes::FindFirst<MenuSpinningWheel>()) wheel->SpinTheWhell();
    });
    MenuSpinningWheelAdLimit.AdWatched();
    UpdateTexts<RemainingAdsSpinningWheelText>();
}

static void FreeCoinsReward() {
    CoinShopAdLimit.AdWatched();
    UpdateTexts<RemainingAdsCoinShopText>();
    NotificationManager::RefreshAllNotifications();
    Credit(CurrencyType::Coins, GameSettingsGS.VideoCoins, "Ad watched",
           [](const BackendReply& reply) {
               UserData::CreditDebitCurrencyResponse(reply);
               const auto& packs = GameSettingsGS.CoinPacks;
               bool isSold = std::ranges::find(packs, 1, &GamesparksData::CoinPackData::CoinPack) !=
                             packs.end();
               if (reply.HasErrors || !isSold || !ShopScreenController::Instance) return;
               std::string name = LocalizationController::GetSingleText("Shop_Gold");
               CoinAndDiamondScreen::ShowReward(ShopScreenController::Instance->CoinPackIcon, name,
                                                GameSettingsGS.VideoCoins);
           });
}

static void FreeGemsReward() {
    DiamondMenuAdLimit.AdWatched();
    ButtonControl::UpdateGemAdButton();
    if (PopupManager::Instance) PopupManager::Instance->HideAllPopups();
    Credit(CurrencyType::Diamond, GameSettingsGS.VideoDiamonds, "Ad watched",
           [](const BackendReply& reply) {
               if (IsError(reply, "CreditDebitCurrencyResponse: ")) return;
               int before = PlayerData.Diamonds;
               UserData::CopyCurrencies(ResponseOf(reply));
               CoinAndDiamondScreen::ShowReward("Gem",
                                                LocalizationController::GetSingleText("Shop_Gems"),
                                                PlayerData.Diamonds - before);
           });
}

static void ReceiveBlueprints(const BackendReply& reply) {
    if (IsError(reply, "Menu spinning wheel Generate scrolls: ")) return;
    std::shared_ptr<ScrollItem> blueprints =
        ItemManager::ScrollsFromRecord(Read<GamesparksData::ScrollItemGS>(ResponseOf(reply)));
    ItemManager::AddScrollToGamesparks(*blueprints);
    CoinAndDiamondScreen::ShowReward(blueprints->GetIcon(), blueprints->Name(), blueprints->count,
                                     blueprints->GetBackground());
}

static void FreeMaterialsReward() {
    MaterialsAdLimit.AdWatched();
    UpdateTexts<RemainingAdsMaterialsText>();
    if (PopupManager::Instance) PopupManager::Instance->HideAllPopups();
    GamesparksManager::RunWhenOnline([] {
        GamesparksManager::Instance.LogEventRequest(Codes::S_GENERATE_SCROLL, ReceiveBlueprints);
    });
}

// ---- Rewards by placement ----

FyberRewardManager& FyberRewardManager::Instance() {
    static FyberRewardManager manager;
    return manager;
}

FyberRewardManager::FyberRewardManager() {
    using Ids = AdPlacementIds;
    RegisterCallback(Ids::REVIVE_REWARD, ReviveAdReward);
    RegisterCallback(Ids::ENERGY_REWARD, EnergyReward);
    RegisterCallback(Ids::SPINNING_WHEEL, SpinningWheelReward);
    RegisterCallback(Ids::CHEST_REWARD, ChestReward);
    RegisterCallback(Ids::MENU_SPINNING_WHEEL, MenuSpinningWheelReward);
    RegisterCallback(Ids::DOUBLE_CHAPTER_REWARD, DoubleChapterReward);
    RegisterCallback(Ids::FREECOINS_REWARD, FreeCoinsReward);
    RegisterCallback(Ids::FREEGEMS_REWARD, FreeGemsReward);
    RegisterCallback(Ids::FREEMATERIALS_REWARD, FreeMaterialsReward);
    RegisterCallback(Ids::TEMPLEROOM_REWARD, TempleRoomReward);
    RegisterCallback(Ids::REROLSKILL_REWARD, RerolskillReward);
}

void FyberRewardManager::RegisterCallback(const std::string& placement, Reward reward) {
    if (!_ads.emplace(placement, reward).second)
        LogError("<color=red>Ad with placement id ", placement, " already exists");
}

void FyberRewardManager::GiveAdReward(const std::string& placement) const {
    auto ad = _ads.find(placement);
    if (ad == _ads.end())
        return LogError("<color=red>Ad with placement id ", placement, " does not exist");
    ad->second();
}

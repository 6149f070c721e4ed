#include "game/economy/shop/StarterPackPopup.h"

#include "engine/Crypto.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/CharacterInfoData.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/economy/rewards/ChestControllerAlternate.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/economy/shop/ShopScreenController.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/NotificationManager.h"
#include "game/items/ItemManager.h"
#include "game/items/LootDisplay.h"
#include "game/menu/ChangeNamePopup.h"
#include "game/platform/IAPManager.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/InGameEvents.h"
#include "game/services/Loader.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"

DESCRIBE(StarterPackPopup, Component, _vgShortCode, _dizImage, _derovImage, _personalizedText,
         _priceText, chest, tile, contents, Open, OnStarterPackClick, OnXButtonClick)
DESCRIBE(StarterPackTimer, Component, _timerText, sign, _offer)

using Codes = GamesparksShortCodes;
using GamesparksData::PlayerData;

bool StarterPackPopup::IsInShop() {
    return IsSignedIn() && GamesparksData::GameSettingsGS.ShowStarterPack &&
           !PlayerData.HasPurchasedStarterPack &&
           PlayerData.StarterPackTimer > GamesparksData::ServerTime;
}

static bool IsFirstOfferDue() {
    constexpr int finished = 2;
    return IsSignedIn() && GamesparksData::GameSettingsGS.ShowStarterPack &&
           Preferences::GetInt("SHOW_STARTER_PACK", -1) == -1 &&
           Preferences::GetInt("UITutorial BlueprintTutorial") < finished &&
           GamesparksData::UserData::GetTotalPlaycount() >= 3 && !PlayerData.Scrolls.empty() &&
           PlayerData.Inventory.size() >= 2;
}

bool StarterPackPopup::CheckForStarterPackPopup() {
    if (!IsFirstOfferDue()) return false;
    Preferences::SetInt("SHOW_STARTER_PACK", 1);
    if (PlayerData.HasPurchasedStarterPack) return false;
    if (!IAPManager::IsInitialized()) {
        Scenes::FindFirst<StarterPackPopup>(true)->OnXButtonClick();
        return false;
    }
    PopupManager::Instance->ShowPopup("StarterPackPopup");
    // Starts the timer now, so that the offer is in the shop next time even if the player quits.
    GamesparksManager::Instance.LogEventRequest(Codes::S_SET_STARTER_PACK_TIMER);
    return true;
}

// ---- Contents ----

namespace {
struct PackPart {
    FlipRewards card;
    int count = 1;
};
}  // namespace

static std::vector<PackPart> PartsOf(const Json& pack) {
    auto text = LocalizationController::GetSingleText;
    std::vector<PackPart> parts;
    auto add = [&](SpriteName icon, SpriteName background, const char* name, int count) {
        if (count > 0) parts.push_back({{icon, background, text(name), Text("x", count)}, count});
    };
    for (const Json& id : pack["Items"].Items())
        if (auto item = ItemManager::CreateItem(id.Int())) {
            ChestItem card = ChestCardOf(*item);
            parts.push_back({{card.Icon, item->GetBackground(), card.Name, card.Description}});
        }
    for (const Json& blueprints : pack["Blueprints"].Items())
        if (auto item = ItemManager::CreateItem(blueprints["ID"].Int()))
            add(item->GetIcon(), item->GetBackground(), "Equipment_Blueprints",
                blueprints["Count"].Int());
    auto icon = GenericRewardManager::IconOf;
    add(icon(GenericRewardType::Diamond), {}, "Shop_Gems", pack["Diamonds"].Int());
    add(icon(GenericRewardType::Coin), {}, "Shop_Gold", pack["Coins"].Int());
    add(icon(GenericRewardType::Energy), {}, "Shop_Energy", pack["Energy"].Int());
    return parts;
}

void StarterPackPopup::ShowContents() {
    const Json& pack = IAPManager::Instance->GetPropertySet(IAPManager::ShortCodeOf(_vgShortCode));
    for (const PackPart& part : PartsOf(pack)) {
        LootUI* shown = Create(tile, contents.Get());
        shown->image->sprite = part.card.Sprite;
        if (part.card.BackgroundSprite) shown->imageBackground->sprite = part.card.BackgroundSprite;
        shown->valueText->SetText(Text("x", part.count));
    }
}

// ---- The offer ----

static std::string HexOf(Color color) {
    std::string bytes;
    for (float part : {color.r, color.g, color.b}) bytes += char(RoundToInt(part * 255));
    return ToHex(bytes);
}

// Players without a name get a general description instead.
static std::string Greeting() {
    const std::string& name = PlayerData.DisplayName;
    if (name.empty() || name.find("Guest") != name.npos)
        return LocalizationController::GetSingleText("Shop_Starter_Pack_Description");
    return StringExtension::Replace(
        LocalizationController::GetSingleText("Shop_Starter_Pack_Offer"), "#PLAYERNAME#",
        Text("<color=#", HexOf(ChangeNamePopup::GetActiveNameColor()), ">", name, "</color>"));
}

void StarterPackPopup::OnFirstFrame() {
    if (auto* popup = object->Get<CustomScreen>()) popup->shown.Add(this, &StarterPackPopup::Init);
    if (chest) StartRoutine(ShakeChest());
}

void StarterPackPopup::Init() {
    if (!IsSignedIn()) return;
    if (_personalizedText) _personalizedText->SetText(Greeting());
    auto product = IAPManager::FindProduct(_vgShortCode);
    if (!product) return;  // not available yet
    _priceText->SetText(product->Price);
    if (contents && contents->Children().empty()) ShowContents();
}

void StarterPackPopup::OnFrame() {
    if (_dizImage) ShowHero();
    if (_priceText->GetText().empty() && IAPManager::IsInitialized()) Init();
}

void StarterPackPopup::ShowHero() {
    const auto& hero = GameSettings::SelectedCharacterInfo;
    if (!hero || hero->CharacterName == _previousCharacterName) return;
    _previousCharacterName = hero->CharacterName;
    bool isZid = hero->CharacterName.find("Zid") != std::string::npos;
    _dizImage->SetActive(isZid);
    _derovImage->SetActive(!isZid);
}

Routine StarterPackPopup::ShakeChest() {
    while (true) {
        co_await Seconds(2);
        CanvasMotion::Shake(*chest);
    }
}

void StarterPackPopup::Open() {
    PopupManager::Instance->ShowPopup("StarterPackPopup");
}

// Another popup may have opened meanwhile.
static void ClosePopup() {
    PopupManager* popups = PopupManager::Instance.Get();
    CustomScreen* popup = popups ? popups->CurrentlyActivePopup() : nullptr;
    if (popup && popup->object->Get<StarterPackPopup>()) popups->HidePopup(popup->object->name);
}

static void SetTimerResponse(const BackendReply& reply) {
    if (IsError(reply, "Set Starter Pack Error: ")) return;
    PlayerData.StarterPackTimer = reply.ScriptData["TIMER"].Int64(-1);
    for (StarterPackTimer* timer : Scenes::FindAll<StarterPackTimer>()) timer->Init();
    if (ShopScreenController::Instance)
        ShopScreenController::Instance->InitializeStarterPackPopup();
}

void StarterPackPopup::OnXButtonClick() {
    if (!IsSignedIn()) return;
    GamesparksManager::Instance.LogEventRequest(Codes::S_SET_STARTER_PACK_TIMER, SetTimerResponse);
    ClosePopup();
}

// ---- Time left ----

void StarterPackTimer::OnEnable() {
    InGameEvents::OnCrateTimesChanged.Add(this, &StarterPackTimer::Init);
    Init();
}
void StarterPackTimer::OnDisable() {
    InGameEvents::OnCrateTimesChanged.Remove(this, &StarterPackTimer::Init);
}

void StarterPackTimer::Init() {
    if (!IsSignedIn()) return;
    int64_t end = PlayerData.StarterPackTimer;
    sign->SetActive(end != -1);
    if (end == -1) return;
    int seconds = int((end - GamesparksData::ServerTime) / 1000);
    if (seconds <= 0 || PlayerData.HasPurchasedStarterPack) return End();
    _timer = Timer(seconds);
}

void StarterPackTimer::OnFrame() {
    if (!_timer) return;
    if (_timer->IsFinished) return End();
    _timer->Tick();
    if (std::string time = _timer->LargestUnits(); !time.empty())
        _timerText->SetText(LocalizationController::GetSingleText("Limited_Time") + time);
}

void StarterPackTimer::End() {
    _timer.reset();
    auto* popup = _offer->Get<CustomScreen>();
    if (!popup)
        _offer->SetActive(false);
    else if (popup->IsOpen())
        popup->Close();
}

// ---- Purchase ----

void StarterPackPopup::OnStarterPackClick() {
    if (!IAPManager::Instance) return;
    if (Loader::Instance) Loader::Instance->EnableLoader();
    IAPManager::Instance->PurchaseVirtualGood(IAPManager::ShortCodeOf(_vgShortCode),
                                              PurchaseResponse);
}

// Keeps the equipped items as they are: this device knows them better than the backend. The same
// goes for the hero's revives, as the store may confirm a purchase during a run.
static void ApplyProfile(const Json& profile, const Json& currencies) {
    std::vector<std::string> equippedItems = PlayerData.Loadout;
    int revives = PlayerData.RemainingRevives;
    GamesparksData::UserData::Replace(profile, currencies);
    PlayerData.Loadout = equippedItems;
    PlayerData.RemainingRevives = revives;
    ItemManager::SyncWithProfile();
}

void StarterPackPopup::PurchaseResponse(const BackendReply& reply) {
    if (IsError(reply, "PURCHASE STARTER PACK ERROR ")) return;
    GamesparksManager::Instance.LogEventRequest(Codes::S_DT_PURCHASED_STARTER_PACK);
    const Json& answer = reply.ScriptData;
    std::vector<FlipRewards> cards;
    for (const PackPart& part : PartsOf(answer["PROPERTY_SET"])) cards.push_back(part.card);
    if (!cards.empty() && CoinAndDiamondScreen::Instance)
        CoinAndDiamondScreen::Instance->Open(cards);
    ApplyProfile(GetRequired(answer, "PLAYERDATA"), GetRequired(answer, "CURRENCIES"));
    PlayerData.HasPurchasedStarterPack = true;
    NotificationManager::RefreshAllNotifications();
    EquipmentScreen::RefreshAll();
    if (ShopScreenController::Instance)
        ShopScreenController::Instance->InitializeStarterPackPopup();
    if (Loader::Instance) Loader::Instance->DisableLoader();
    ClosePopup();
}

#include "engine/Developer.h"
#include "engine/Mailbox.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/economy/gifts/DailyGiftReplies.h"
#include "game/economy/shop/ShopReplies.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/ItemReplies.h"
#include "game/items/ItemManager.h"
#include "game/items/PlayerItemController.h"
#include "game/modes/BossHuntInitializer.h"
#include "game/services/InGameEvents.h"
#include "game/skills/TalentManager.h"
#include "game/stage/LootDropController.h"
#include "game/stage/RunReport.h"
#include "tests/game/backend/TestSession.h"

using namespace GamesparksData;

// Returns the first value known to the game that differs in the stored profile, or nothing.
static std::string FirstDifference(const Json& known, const Json& stored, const std::string& at) {
    if (!known.IsMap() && !known.IsList())
        return known == stored ? "" : Text(at, ": ", known.Write(), ", stored ", stored.Write());
    if (known.IsList() && known.Size() != stored.Size()) return at + ": another length";
    for (size_t i = 0; known.IsList() && i < known.Size(); ++i) {
        std::string found = FirstDifference(known.At(i), stored.At(i), Text(at, " ", i));
        if (!found.empty()) return found;
    }
    for (const JsonMember& member : known.Members()) {
        std::string found =
            FirstDifference(member.value, stored[member.key], at + "." + member.key);
        if (!found.empty()) return found;
    }
    return "";
}

namespace {
class Evening : public TestSession {
public:
    Evening() { Begin(); }
    ~Evening() { Developer::isOn = false; }

    void Begin() {
        Developer::isOn = true;  // connects to the backend project with the cheats
        Restart();
        REQUIRE(ReachMenu());
        items = ItemManager::Instance.Get();
        REQUIRE(items);
        CheckStored();
    }

    // Sends a request with the game's own response handler, and checks that both sides agree
    // afterwards.
    void SendRequest(const char* event, const char* key, Json data,
                     GamesparksManager::ResponseHandler handler) {
        GamesparksManager::Instance.LogEventRequest(event, key, std::move(data),
                                                    std::move(handler));
        CheckReply(event);
    }
    void SendRequest(const char* event, GamesparksManager::ResponseHandler handler) {
        GamesparksManager::Instance.LogEventRequest(event, std::move(handler));
        CheckReply(event);
    }
    void CheckReply(const char* event) {
        Mailbox::Deliver();
        INFO(std::string(event), " ", backend->exchanges.back().reply.Errors.Write());
        CHECK_FALSE(backend->exchanges.back().reply.HasErrors);
        CheckStored();
    }

    void CheckStored() {
        Json stored = Json::Parse(ReadFile(folder + "/backend/player.json").value_or("null"));
        Json known = WriteRecord(PlayerData);
        for (const char* timer : {"EnergyTimer", "TicketTimer"}) known.Remove(timer);
        CHECK(FirstDifference(known, stored["Profile"], "profile") == "");
        Json balances{{"currency1", PlayerData.Diamonds},
                      {"currency2", PlayerData.Coins},
                      {"currency3", PlayerData.Energy},
                      {"currency4", PlayerData.ReviveRunes},
                      {"currency5", PlayerData.Tickets}};
        CHECK(FirstDifference(balances, stored["Balances"], "balances") == "");
    }

    // Plays a run, from the Play button to the closed end screen. Levels count from 0; -1 means
    // that the hero dies in the first room.
    void Play(int level) {
        int chapter = GameSettings::ChapterToPlayID;
        GamesparksCommonRequests::DebitCurrency(CurrencyType::Energy, 5, "PLAY",
                                                UserData::CreditDebitCurrencyResponse);
        CheckReply("PLAY");
        int plays = UserData::GetTotalPlaycount();
        if (plays < 4)
            SendRequest("GET_ONBOARDING_ITEMS", "PLAY_COUNT", plays + 1,
                        LootDropController::LootDropResponse);
        else
            SendRequest("LOOT_DROP_V3", LootDropController::LootDropResponse);
        Json loot = Json::NewList(), scrolls = Json::NewList();
        for (const DropItem& drop : PlayerData.LootDrop.Items) loot.Add(WriteRecord(drop.Item));
        for (const DropScroll& drop : PlayerData.LootDrop.Scrolls)
            scrolls.Add(WriteRecord(drop.Scroll));
        Json progress{{"ChapterIndex", chapter}, {"Level", level}};
        SendRequest("DT_PLAYER_UPDATE_END_GAME", "DATA",
                    {{"CHAPTER_PROGRESS", progress.Write()},
                     {"LOOT", loot.Write()},
                     {"SCROLLS", scrolls.Write()},
                     {"EVENT_PLAYED", false},
                     {"HAS_DOUBLE_XP", false},
                     {"ELO_RATING", level == 9 ? 10 : -5}},
                    RunReport::EndGameUpdateResponse);
        GamesparksCommonRequests::CreditCurrency(CurrencyType::Coins, 40 * (level + 2), "LEVEL_END",
                                                 UserData::CreditDebitCurrencyResponse);
        CheckReply("LEVEL_END");
    }

    Ref<ItemManager> items;
};
}  // namespace

static std::vector<int> upgradedTalents;
static void NoteTalent(int id) {
    upgradedTalents.push_back(id);
}

TEST_CASE("The game and the backend agree after every step of a player's first evening") {
    Evening evening;
    constexpr int Won = 9;
    for (int level : {-1, 3}) evening.Play(level);
    CHECK(PlayerData.Inventory.size() >= 2);
    CHECK(evening.items->itemsInInventory.size() == PlayerData.Inventory.size());

    auto armor =
        std::ranges::find(PlayerData.Inventory, ItemEquipmentType::CHEST, &InventoryItem::ItemType);
    REQUIRE(armor != PlayerData.Inventory.end());
    std::string armorID = armor->LocalID;
    evening.SendRequest("LEVEL_UP_ITEM_FREE", "LOCAL_ID", armorID, LevelUpItemResponse);
    CHECK(armor->Level == 2);

    evening.Play(5);
    evening.Play(Won);
    CHECK(GameSettings::ChapterToPlayID == 3);
    InGameEvents::OnTalentUpgraded.Add(NoteTalent);
    for (const char* event : {"DT_ADD_TALENT", "DT_LEVEL_UP_TALENT"}) {
        int left = PlayerData.Coins - TalentManager::NextPrice().value();
        TalentManager::Instance().AddTalent(Talents::MaxHP);
        evening.CheckReply(event);
        CHECK(PlayerData.Coins == left);
    }
    InGameEvents::OnTalentUpgraded.Remove(NoteTalent);
    CHECK(upgradedTalents == std::vector{3, 3});
    CHECK(TalentManager::OwnedLevels() == 2);
    evening.SendRequest("CLAIM_DAILY_GIFT", ClaimDailyGiftResponse);
    size_t owned = PlayerData.Inventory.size();
    auto buy = [](const char* good, const char* type) {
        return Json({{"VG_SHORT_CODE", good},
                     {"VG_CURRENCY_TYPE", "Diamond"},
                     {"PURCHASE_TYPE", type},
                     {"CRATE_TYPE", 0}});
    };
    evening.SendRequest("BUY_VIRTUAL_GOOD", "DATA", buy("VG_COMMON_CRATE", "Crate"),
                        BuyCrateResponse);
    evening.SendRequest("BUY_VIRTUAL_GOOD", "DATA", buy("VG_COIN_PACK_1", "Coins"),
                        BuyCoinPackResponse);
    CHECK(PlayerData.Inventory.size() == owned + 1);
    CHECK(evening.items->itemsInInventory.size() == owned + 1);
    evening.SendRequest("PLAY_BOSS_HUNT", BossHuntInitializer::BossHuntPlayResponse);
    CHECK(GameSettings::CurrentEvent->ID == 6);

    for (int level : {2, 6, Won, 1, 4, Won, 0, 5, 7}) {  // each after a break, to regain energy
        evening.now += 2 * TestSession::Hour;
        evening.Begin();
        evening.Play(level);
    }
    CHECK(PlayerData.MapProgress.Chapter == 5);
    CHECK(UserData::GetTotalPlaycount() == 13);
    GameSettings::ChapterToPlayID = 2;  // replays a finished chapter
    evening.Play(3);
    CHECK(GameSettings::ChapterToPlayID == 2);

    evening.now += TestSession::Day;
    evening.Begin();
    evening.SendRequest("UNLOCK_NEXT_DAILY_GIFT", DailyGiftResponse);
    int diamonds = PlayerData.Diamonds;
    evening.SendRequest("CLAIM_DAILY_GIFT", ClaimDailyGiftResponse);
    CHECK(PlayerData.Diamonds > diamonds);
    evening.Begin();
}

TEST_CASE("Gift blueprints join the stack of their slot, and a gift item is owned at once") {
    Evening evening;
    PlayerData.Scrolls = {{.ID = 901, .Count = 2, .ItemType = ItemEquipmentType::HEAD}};
    Json response{{"DailyGiftData", Json({{"NumberOfConsecutiveDays", 3}})},
                  {"Currencies", Json({{"currency1", 1},
                                       {"currency2", 2},
                                       {"currency3", 3},
                                       {"currency4", 4},
                                       {"currency5", 5}})},
                  {"Scrolls", Json({{"ID", 901}, {"Count", 5}, {"ItemType", 0}})},
                  {"Items", Json({{"ID", 610}, {"LocalID", "new"}, {"Level", 1}})}};
    ClaimDailyGiftResponse(
        {.HasErrors = false, .Errors = {}, .ScriptData = {{"RESPONSE", response}}});
    REQUIRE(PlayerData.Scrolls.size() == 1);
    CHECK(PlayerData.Scrolls[0].Count == 5);
    CHECK(evening.items->scrollItems.at(0)->count == 5);
    CHECK(PlayerData.Inventory.back().LocalID == "new");
}

TEST_CASE("Items used up in a fusion never come back, even if one was worn") {
    Evening evening;
    for (int i = 0; i < 3; ++i) {
        GamesparksManager::Instance.LogEventRequest("DT_UNLOCK_ALL_ITEMS");
        Mailbox::Deliver();
    }
    evening.Begin();
    Json copies = Json::NewList();
    for (const InventoryItem& item : PlayerData.Inventory)
        if (item.ID == PlayerData.Inventory[0].ID) copies.Add(item.LocalID);
    EquipmentScreen::Instance = Scenes::NewObject("Equipment")->Add<EquipmentScreen>();
    EquipmentScreen::Instance->itemController =
        EquipmentScreen::Instance->object->Add<PlayerItemController>();
    const std::string wornID = copies.At(1).Text();
    PlayerData.Loadout = {wornID};
    evening.items->GetSavedItems();
    REQUIRE(evening.items->FindEquipped(wornID));
    FileEncryptor::SetString("EquippedItems", Json(Json::List{wornID}).Write());
    FileEncryptor::Save("EquippedItems", true);

    size_t owned = PlayerData.Inventory.size();
    GamesparksManager::Instance.LogEventRequest(
        "DT_FUSE", "DATA", {{"ITEM_LIST", copies}, {"LEVEL", 1}, {"FUSED_ITEM_ID", 0}},
        FuseItemResponse);
    Mailbox::Deliver();
    CHECK(PlayerData.Inventory.size() == owned - 2);
    CHECK(PlayerData.Loadout == std::vector{PlayerData.Inventory.back().LocalID});
    Mailbox::Deliver();
    CHECK_FALSE(FileEncryptor::FileExists("EquippedItems", true));

    GamesparksCommonRequests::RestartSession();
    AdvanceFrame();
    REQUIRE(Scenes::ActiveName() == "SplashBenchmark");
    REQUIRE(evening.ReachMenu());
    CHECK(std::ranges::find(PlayerData.Loadout, wornID) == PlayerData.Loadout.end());
    CHECK(PlayerData.Session == 3);  // one sign-in per start
}

TEST_CASE("Seven runs bring an item for every slot, and blueprints only for slots with an item") {
    Evening evening;
    auto has = [](ItemEquipmentType slot) {
        return std::ranges::count(PlayerData.Inventory, slot, &InventoryItem::ItemType) > 0;
    };
    for (int level : {3, 7, 9, 3, 4, 5, 9}) {
        evening.now += TestSession::Hour;
        evening.Play(level);
        for (const auto& stack : PlayerData.Scrolls) CHECK(has(stack.ItemType));
    }
    for (ItemEquipmentType slot :
         {ItemEquipmentType::HEAD, ItemEquipmentType::HANDS, ItemEquipmentType::NECKLACE,
          ItemEquipmentType::CHEST, ItemEquipmentType::LEGS, ItemEquipmentType::WEAPON})
        CHECK(has(slot));
}

// The screens that show everything won or bought, as impatient players use them.
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/SoundLog.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/economy/gifts/DailyGiftReplies.h"
#include "game/economy/rewards/ChestControllerAlternate.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/economy/rewards/RewardTrial.h"
#include "game/menu/TopBarUiNew.h"
#include "game/services/InGameEvents.h"
#include "game/services/MenuCover.h"
#include "game/skills/SkillControl.h"
#include "tests/game/Room.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;

namespace {
using Purchase = void (RewardTrial::*)();

class RewardMenu : public Menu {
public:
    template <class Screen>
    static SceneObject* Part(const char* path) {
        return Screen::Instance->object->FindChild(path);
    }
    static void TapAndWait(const char* path, int frames) {
        Tap(path);
        AdvanceFrames(frames - 3);
    }

    // ---- cards ----
    static std::string Card() {
        return Part<CoinAndDiamondScreen>("Screen/Reward/Name")->Get<Label>()->GetText();
    }
    static bool IsCardThere() { return Part<CoinAndDiamondScreen>("Screen")->IsActive(); }
    static void TapCard(int frames = 30) { TapAndWait("RewardScreen/Screen/Close", frames); }
    static void ShowCards(const std::vector<const char*>& names) {
        std::vector<FlipRewards> cards;
        for (const char* name : names) cards.push_back({"Coin", {}, name, "x1"});
        CoinAndDiamondScreen::Instance->Open(cards);
        AdvanceFrames(2);
    }

    // ---- chests ----
    RewardTrial& shop = *Scenes::NewObject("Shop")->Add<RewardTrial>();
    void Buy(Purchase purchase) {
        (shop.*purchase)();
        AdvanceFrames(40);
    }
    static void OpenChest() { TapAndWait("ChestScreen/Screen/Open", 90); }
    static void OpenAgain(int frames = 90) {
        TapAndWait("ChestScreen/Screen/Buttons/Again", frames);
    }
    static void LeaveChest(int frames = 20) {
        TapAndWait("ChestScreen/Screen/Buttons/Close", frames);
    }
    static bool IsChestThere() { return Part<ChestControllerAlternate>("Screen")->IsActive(); }
    static size_t ShownItems() {
        SceneObject* cards = Part<ChestControllerAlternate>("Screen/Cards");
        return cards->GetAllInChildren<ChestSprite2>().size();
    }
};
}  // namespace

TEST_CASE("Each tap moves on by one card, and the last one returns to the menu") {
    RewardMenu menu;
    menu.ShowCards({"One", "Two", "Three"});
    SUBCASE("once the first card is there") {
        AdvanceFrames(60);
        menu.TapCard();
    }
    SUBCASE("while the first card is appearing: the taps only speed that up") {
        for (int tap = 0; tap < 4; ++tap) menu.TapCard(10);
        CHECK(menu.Card() == "One");
        AdvanceFrames(30);
        menu.TapCard();
    }
    SUBCASE("while the card is turning: the next one is there at once") {
        AdvanceFrames(60);
        menu.TapCard(4);
        CHECK(menu.Card() == "One");
        menu.TapCard(4);
    }
    CHECK(menu.Card() == "Two");
    menu.TapCard();
    CHECK(menu.Card() == "Three");
    CHECK(menu.IsCardThere());
    menu.TapCard();
    CHECK_FALSE(menu.IsCardThere());
}

TEST_CASE("A reward that arrives while another one is closing is still shown") {
    RewardMenu menu;
    for (int frames : {3, 4, 8, 14, 15, 16}) {
        menu.ShowCards({"Old"});
        AdvanceFrames(60);
        menu.TapCard(frames);
        menu.ShowCards({"New"});
        AdvanceFrames(60);
        CHECK(menu.IsCardThere());
        CHECK(menu.Card() == "New");
        menu.TapCard();
        CHECK_FALSE(menu.IsCardThere());
    }
}

static size_t opened = 0;  // crates opened, as reported to quests
static void CountCrate(CrateType) {
    ++opened;
}

TEST_CASE("A chest waits for a tap, shows what was bought, and can be closed") {
    struct {
        Purchase buy;
        size_t items;
    } const chests[] = {{&RewardTrial::BuyCommonCrate, 1}, {&RewardTrial::BuyEpicCratePack, 10}};
    for (auto [buy, items] : chests) {
        RewardMenu menu;
        menu.AddGems(5000);
        size_t owned = PlayerData.Inventory.size();
        opened = 0;
        InGameEvents::OnChestOpened.Add(CountCrate);
        menu.Buy(buy);
        InGameEvents::OnChestOpened.Remove(CountCrate);
        CHECK(opened == items);
        AdvanceFrames(300);
        CHECK(menu.ShownItems() == 0);
        menu.OpenChest();
        CHECK(menu.ShownItems() == items);
        menu.OpenAgain();
        CHECK(menu.ShownItems() == items);
        CHECK(PlayerData.Inventory.size() == owned + 2 * items);
        menu.LeaveChest();
        CHECK_FALSE(menu.IsChestThere());
    }
}

TEST_CASE("Fast taps that speed up a chest don't buy the next one, which costs gems") {
    RewardMenu menu;
    menu.AddGems(5000);
    menu.Buy(&RewardTrial::BuyEpicCrate);
    size_t owned = PlayerData.Inventory.size();
    // Until the button appears, these taps open the chest and hurry its items.
    auto& buttons = *menu.Part<ChestControllerAlternate>("Screen/Buttons")->Get<CanvasGroup>();
    for (int tapsOnButton = -1; tapsOnButton < 4; tapsOnButton += buttons.opacity == 1)
        menu.OpenAgain(12);
    CHECK(menu.ShownItems() == 1);
    CHECK(PlayerData.Inventory.size() == owned);
    AdvanceFrames(30);
    menu.OpenAgain();
    CHECK(PlayerData.Inventory.size() == owned + 1);
}

// A function, because subcases are not entered in the second round of a loop.
static void FailToOpenAnother(Purchase buy) {
    RewardMenu menu;
    menu.AddGems(5000);
    menu.Buy(buy);
    menu.OpenChest();
    size_t owned = PlayerData.Inventory.size();
    SUBCASE("too few gems") {
        GamesparksCommonRequests::DebitCurrency(
            CurrencyType::Diamond, PlayerData.Diamonds, "",
            GamesparksData::UserData::CreditDebitCurrencyResponse);
        menu.OpenAgain();
        CHECK_FALSE(menu.IsChestThere());
    }
    SUBCASE("any other error") {
        menu.backend->answers["BUY_VIRTUAL_GOOD"] = {
            .HasErrors = true, .Errors = {{"ERROR", "NO"}}, .ScriptData = {}};
        menu.OpenAgain();
        CHECK_FALSE(menu.IsChestThere());
    }
    SUBCASE("the reply comes late or never") {
        menu.backend->isSlow = true;
        menu.OpenAgain(200);
        CHECK(menu.IsChestThere());
        AdvanceFrames(150);
        CHECK_FALSE(menu.IsChestThere());
        menu.backend->ReleaseReplies();
        AdvanceFrames(40);
        menu.OpenChest();
        CHECK(PlayerData.Inventory.size() > owned);
        CHECK(menu.ShownItems() == PlayerData.Inventory.size() - owned);
        menu.LeaveChest();
        CHECK_FALSE(menu.IsChestThere());
    }
}

TEST_CASE("The chest screen never traps a player who cannot get another chest") {
    SUBCASE("a single chest") {
        FailToOpenAnother(&RewardTrial::BuyEpicCrate);
    }
    SUBCASE("a pack") {
        FailToOpenAnother(&RewardTrial::BuyEpicCratePack);
    }
}

TEST_CASE("A chest bought while the chest screen is closing is shown by itself") {
    RewardMenu menu;
    menu.AddGems(5000);
    menu.Buy(&RewardTrial::BuyEpicCrate);
    menu.OpenChest();
    menu.LeaveChest(4);
    menu.Buy(&RewardTrial::BuyCommonCrate);
    menu.OpenChest();
    CHECK(menu.ShownItems() == 1);
    menu.LeaveChest();
    CHECK_FALSE(menu.IsChestThere());
}

TEST_CASE("A chest that waits for its tap includes what is bought in the meantime") {
    RewardMenu menu;
    menu.AddGems(5000);
    menu.Buy(&RewardTrial::BuyEpicCrate);
    menu.Buy(&RewardTrial::BuyEpicCrate);
    menu.OpenChest();
    CHECK(menu.ShownItems() == 2);
    menu.LeaveChest(4);
    menu.Buy(&RewardTrial::BuyEpicCrate);
    menu.OpenChest();
    CHECK(menu.ShownItems() == 1);
}

TEST_CASE("Rewards are counted up in plain sight, even above a popup") {
    RewardMenu menu;
    PopupManager::Instance->ShowPopup("EnergyPopup");
    AdvanceFrames(30);
    std::string before = TopBarUiNew::Instance->DiamondText->GetText();
    menu.AddGems(20);
    menu.ShowCards({"Gems"});
    AdvanceFrames(60);
    CHECK(TopBarUiNew::Instance->DiamondText->GetText() == before);
    for (bool isDown : {true, false}) Input::PostTouch(0, {0.5f, 0.02f}, isDown);
    AdvanceFrames(30);
    CHECK_FALSE(menu.IsCardThere());
    CHECK(menu.Popup() == "EnergyPopup");  // the tap outside the popup was for the card
    auto isOverPopups = [] {
        auto& parts = PopupManager::Instance->object->Parent()->Children();
        return std::ranges::find(parts, TopBarUiNew::Instance->object) >
               std::ranges::find(parts, PopupManager::Instance->object);
    };
    CHECK(isOverPopups());
    menu.AddGems(5);  // more arrive while the first ones are flying
    AdvanceFrames(150);
    CHECK(TopBarUiNew::Instance->DiamondText->GetText() == Text(PlayerData.Diamonds));
    AdvanceFrames(60);
    CHECK_FALSE(isOverPopups());
}

TEST_CASE("Blueprints added to a stack are shown with the number received, not the total") {
    RewardMenu menu;
    PlayerData.Scrolls = {{.ID = 901, .Count = 2, .ItemType = ItemEquipmentType::HEAD}};
    constexpr const char* gift = R"({
        "DailyGiftData": {"NumberOfConsecutiveDays": 6},
        "Currencies": {"currency1": 1, "currency2": 2, "currency3": 3, "currency4": 4, "currency5": 5},
        "Scrolls": {"ID": 901, "Count": 5, "ItemType": 0}})";
    ClaimDailyGiftResponse({.HasErrors = false,
                            .Errors = {},
                            .ScriptData = {{"RESPONSE", Json::Parse(gift, "gift")}}});
    CHECK(menu.Part<CoinAndDiamondScreen>("Screen/Reward/Amount")->Get<Label>()->GetText() == "X3");
}

TEST_CASE("A reward is reported to the backend as what it is, or not at all") {
    struct {
        GenericRewardType type;
        const char *event, *sent;
    } const rewards[] = {
        {GenericRewardType::Coin, "CREDIT_CURRENCY",
         R"({"CURRENCY_DATA":{"CURRENCY_TYPE":"Coins","CURRENCY_AMMOUNT":3,"CREDIT_REASON":"WHY"}})"},
        {GenericRewardType::CommonChestKey, "DT_CREDIT_CRATE_KEY", R"({"CRATE_TYPE":0})"},
        {GenericRewardType::EpicCrateKey, "DT_CREDIT_CRATE_KEY", R"({"CRATE_TYPE":1})"},
        {GenericRewardType::Ticket, "", ""},
        {GenericRewardType(24), "", ""},
    };
    Menu menu;
    for (auto& [type, event, sent] : rewards) {
        menu.backend->exchanges.clear();
        GenericRewardManager::Instance->GiveReward(type, 3, "WHY");
        REQUIRE(menu.backend->exchanges.size() == (*event ? 1 : 0));
        if (!*event) continue;
        CHECK(menu.backend->exchanges[0].event == event);
        CHECK(menu.backend->exchanges[0].attribute.Write() == sent);
    }
}

TEST_CASE("The hero gets a skill reward at once, with a sound unless it only heals") {
    Room room;
    auto& rewards = *Create(TemplateNamed<GenericRewardManager>("Rewards"));
    SoundLog::Clear();
    rewards.GiveReward(GenericRewardType::Coin, Skills::Ricochet, room.Hero());
    rewards.GiveReward(GenericRewardType::Skill, Skills::Heal, room.Hero());
    CHECK(room.Hero().SkillControl->GetAllSkills().empty());
    CHECK(SoundLog::Count("LevelUp") == 0);
    rewards.GiveReward(GenericRewardType::AngelSkill, Skills::Ricochet, room.Hero());
    CHECK(room.Hero().SkillControl->GetAllSkills().size() == 1);
    CHECK(SoundLog::Count("LevelUp") == 1);
}

TEST_CASE("However the player taps and whenever replies arrive, there is a way back to the menu") {
    RewardMenu menu;
    menu.AddGems(9000);
    int openings = 0;
    for (int round = 0; round < 12; ++round) {
        CAPTURE(round);
        menu.Buy(round % 3 ? &RewardTrial::BuyEpicCrate : &RewardTrial::BuyEpicCratePack);
        for (int tap = 0; tap < 40 && menu.IsChestThere(); ++tap) {
            menu.backend->isSlow = Chance().Range(0, 2) == 0;
            if (Chance().Range(0, 4) == 0) menu.backend->ReleaseReplies();
            menu.Tap(Chance().Range(0, 3) ? "ChestScreen/Screen/Buttons/Again" : "ChestScreen");
            AdvanceFrames(Chance().Range(0, 60));
            openings += menu.ShownItems() > 0;
        }
        menu.backend->isSlow = false;
        menu.backend->ReleaseReplies();
        AdvanceFrames(360);  // longer than the timeout for replies
        for (int tap = 0; tap < 3 && menu.IsChestThere(); ++tap) {
            menu.Tap("ChestScreen");
            AdvanceFrames(120);
        }
        CHECK_FALSE(menu.IsChestThere());
        CHECK_FALSE(MenuCover::IsMenuCovered);
        CHECK(Scenes::FindAll<ChestAnimationEvents>().empty());
    }
    CHECK(openings > 20);
}

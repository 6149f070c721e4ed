// Fusing three equal items into a better one.
#include <doctest/doctest.h>

#include "engine/Developer.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/FuseScreen.h"
#include "game/equipment/FuseScreenEffect.h"
#include "game/items/ItemManager.h"
#include "game/menu/ScreenScroll.h"
#include "tests/game/backend/TestSession.h"

namespace {
struct FusePage : TestSession {
    static constexpr int Cap = 110, BetterCap = 111;

    FusePage() {
        Open();
        for (int i = 0; i < 3; ++i) {
            GamesparksManager::Instance.LogEventRequest("DT_UNLOCK_ALL_ITEMS");
            AdvanceFrame();
        }
        Open();
    }
    ~FusePage() { Developer::isOn = false; }
    void Open() {
        Developer::isOn = true;  // for the backend that allows cheats
        Restart();
        REQUIRE(ReachMenu());
        AdvanceFrame();
        ScreenScroll::Instance->SwipeOnButtonClickInstant(1);
        EquipmentScreen::Instance->ShowFuseScreen(true);
    }
    static std::vector<FuseItemSlot*> Tiles() {
        return FuseScreen::Instance->object->FindChild("Bag")->GetAllInChildren<FuseItemSlot>();
    }
    static void Tap(Component& part) { part.object->Get<Button>()->Click(); }
    static void Choose(int kind) {
        for (FuseItemSlot* tile : Tiles())
            if (tile->item->ID == kind) return Tap(*tile);
        FAIL("nothing to choose");
    }
    static void ChooseThree(int kind) {
        for (int i = 0; i < 3; ++i) Choose(kind);
    }
    static Button& FuseButton() {
        return *FuseScreen::Instance->object->FindChild("Machine/Fuse")->Get<Button>();
    }
    void Answer() {
        backend->isSlow = false;
        backend->ReleaseReplies();
    }
    int Requests() const {
        return int(std::ranges::count(backend->exchanges, "DT_FUSE",
                                      [](auto& exchange) { return exchange.event; }));
    }
    static int Owned(int kind) {
        auto& items = ItemManager::Instance->itemsInInventory;
        CHECK(items.size() == GamesparksData::PlayerData.Inventory.size());
        return int(std::ranges::count(items, kind, [](auto& item) { return item->ID; }));
    }
};
}  // namespace

TEST_CASE("However often the player taps, and wherever they go meanwhile, items are fused once") {
    FusePage page;
    page.Choose(FusePage::Cap);
    CHECK(FusePage::Tiles().size() == 2);  // only those that can be fused with it
    CHECK_FALSE(FusePage::FuseButton().isInteractable);
    page.Choose(FusePage::Cap);
    page.Choose(FusePage::Cap);
    page.backend->isSlow = true;
    for (int presses = 0; presses < 2; ++presses) {
        FusePage::FuseButton().Click();
        Call(*FuseScreen::Instance, "FuseButton", {});
        AdvanceFrame();
    }
    page.Tap(*FuseScreen::Instance->fuseItemList[0]);
    CHECK(FuseScreen::Instance->fuseItemList[0]->item);

    SUBCASE("the player stays") {}
    SUBCASE("the player comes back to choose again") {
        FuseScreen::Instance->Back();
        EquipmentScreen::Instance->ShowFuseScreen(true);
        page.Choose(FusePage::Cap);
        FusePage::FuseButton().Click();
    }
    SUBCASE("the player switches to another page") {
        ScreenScroll::Instance->SwipeOnButtonClickInstant(2);
        CHECK_FALSE(FuseScreen::Instance->object->IsActive());
        CHECK_FALSE(FuseScreen::Instance->fuseItemList[0]->item);
    }
    SUBCASE("the player starts a run") {
        Scenes::Load("Jungle_Clearing");
        AdvanceFrames(2);
        REQUIRE_FALSE(EquipmentScreen::Instance);
    }
    CHECK(page.Requests() == 1);
    page.Answer();
    AdvanceFrames(5);
    CHECK(FusePage::Owned(FusePage::Cap) == 0);
    CHECK(FusePage::Owned(FusePage::BetterCap) == 4);

    page.Open();
    CHECK(FusePage::Owned(FusePage::Cap) == 0);
    CHECK(FusePage::Owned(FusePage::BetterCap) == 4);
}

TEST_CASE("The result shows what was gained, and stays until the player has seen it") {
    FusePage page;
    page.ChooseThree(FusePage::Cap);
    page.backend->isSlow = true;
    FusePage::FuseButton().Click();
    AdvanceFrame();
    page.Answer();
    SceneObject* screen = FuseScreenEffect::Instance->object->FindChild("Screen");
    REQUIRE(screen->IsActive());
    auto text = [&](const char* part) { return screen->FindChild(part)->Get<Label>()->GetText(); };
    auto& highest = GamesparksData::HighestItemLevels;
    CHECK(text("Words/Levels/Before") == Text(highest[0]));
    CHECK(text("Words/Levels/After") == Text(highest[1]));
    CHECK(text("Words/MainStat/Increase") == "+30");
    CHECK(text("Words/Gain") == "Ranged resistance 5%");

    screen->Get<Button>()->Click();
    AdvanceFrames(30);
    REQUIRE(screen->IsActive());
    AdvanceFrames(60);
    screen->Get<Button>()->Click();
    AdvanceFrames(30);
    CHECK_FALSE(screen->IsActive());
    CHECK_FALSE(GameSettings::DisableMapDragAndTap);
}

TEST_CASE("A refused fusion costs nothing and can be tried again") {
    FusePage page;
    page.ChooseThree(FusePage::Cap);
    page.backend->failsAlways = true;
    FusePage::FuseButton().Click();
    AdvanceFrame();
    CHECK(FusePage::Owned(FusePage::Cap) == 3);
    REQUIRE(FusePage::FuseButton().isInteractable);
    page.backend->failsAlways = false;
    FusePage::FuseButton().Click();
    AdvanceFrame();
    CHECK(FusePage::Owned(FusePage::BetterCap) == 4);
}

TEST_CASE("If the hero wore one of the fused items, he wears the result") {
    FusePage page;
    page.ChooseThree(FusePage::Cap);
    auto worn = FuseScreen::Instance->fuseItemList[1]->item;
    worn->Use(*EquipmentScreen::Instance->itemController);
    page.backend->isSlow = true;
    FusePage::FuseButton().Click();
    AdvanceFrame();
    SUBCASE("in the menu") {}
    SUBCASE("after a run has begun") {
        Scenes::Load("Jungle_Clearing");
        AdvanceFrames(2);
    }
    page.Answer();
    AdvanceFrames(2);
    REQUIRE(ItemManager::Instance->equippedItems.size() == 1);
    CHECK(ItemManager::Instance->equippedItems[0]->ID == FusePage::BetterCap);
    page.Open();
    REQUIRE(ItemManager::Instance->equippedItems.size() == 1);
    CHECK(ItemManager::Instance->equippedItems[0]->ID == FusePage::BetterCap);
}

TEST_CASE(
    "The largest groups of equal items come first, and a gap is filled before the next slot") {
    FusePage page;
    auto& items = ItemManager::Instance->itemsInInventory;
    items.clear();
    for (auto [kind, count] : {std::pair{110, 2}, {211, 3}, {313, 4}, {412, 2}})
        for (int i = 0; i < count; ++i) items.push_back(ItemManager::CreateItem(kind));
    std::swap(items[1], items[5]);
    FuseScreen::Instance->Back();
    EquipmentScreen::Instance->ShowFuseScreen(true);
    std::string order;
    for (FuseItemSlot* tile : FusePage::Tiles()) order += Text(tile->item->ID, " ");
    CHECK(order == "211 211 211 110 110 412 412 ");  // items of the highest rarity cannot be fused

    page.ChooseThree(211);
    auto& slots = FuseScreen::Instance->fuseItemList;
    auto first = slots[0]->item, second = slots[1]->item;
    page.Tap(*slots[1]);
    CHECK_FALSE(FusePage::FuseButton().isInteractable);
    CHECK(slots[0]->item == first);
    page.Choose(211);
    CHECK(slots[1]->item == second);
    CHECK(FusePage::FuseButton().isInteractable);
}

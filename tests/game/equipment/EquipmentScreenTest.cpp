// The menu's equipment page.
#include <doctest/doctest.h>

#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/PlayerParameters.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/ItemPanelController.h"
#include "game/items/ItemManager.h"
#include "game/items/PlayerItemController.h"
#include "game/menu/ScreenScroll.h"
#include "game/services/InGameEvents.h"
#include "game/services/PopupManager.h"
#include "tests/game/backend/TestSession.h"

namespace {
struct Page : TestSession {
    EquipmentScreen* screen;

    Page() {
        REQUIRE(ReachMenu());
        AdvanceFrame();
        ScreenScroll::Instance->SwipeOnButtonClickInstant(1);
        screen = EquipmentScreen::Instance.Get();
        ItemManager& items = *ItemManager::Instance;
        items.itemsInInventory.clear();
        items.equippedItems.clear();
        for (auto [id, name] : {std::pair{110, "cap"}, {112, "best cap"}, {510, "boots"}}) {
            auto item = ItemManager::CreateItem(id);
            item->LocalID = name;
            items.AddItemNoGamesparks(item, true);
        }
        screen->InitializeMenu();
    }
    // The visible tiles, without the hero's slots.
    std::vector<UI_Item*> Tiles() const {
        std::vector<UI_Item*> tiles;
        for (UI_Item* tile : screen->object->GetAllInChildren<UI_Item>())
            if (tile->item && tile != screen->GetSlot(tile->item->itemEquipmentType))
                tiles.push_back(tile);
        return tiles;
    }
    std::string Order() const {
        std::string order;
        for (UI_Item* tile : Tiles()) order += tile->item->LocalID + ", ";
        return order;
    }
    // Presses a button on the item's panel, which a tap on its tile opens.
    void Press(UI_Item& tile, const char* button) const {
        tile.object->Get<Button>()->Click();
        screen->itemPanelController->object->FindChild(button)->Get<Button>()->Click();
    }
    void PutOn(const char* localID) const {
        for (UI_Item* tile : Tiles())
            if (tile->item->LocalID == localID) return Press(*tile, "Buttons/Equip");
        FAIL("no tile for ", localID);
    }
};
}  // namespace

TEST_CASE("An equipped item leaves the bag, and the one it replaces returns to its place there") {
    Page page;
    CHECK(page.Order() == "cap, best cap, boots, ");
    page.PutOn("cap");
    CHECK(page.Order() == "best cap, boots, ");
    page.PutOn("best cap");
    CHECK(page.Order() == "cap, boots, ");
    UI_Item* head = page.screen->GetSlot(ItemEquipmentType::HEAD);
    CHECK(head->item->LocalID == "best cap");
    page.Press(*head, "Buttons/Unequip");
    head->object->Get<Button>()->Click();  // the slot is empty now
    CHECK_FALSE(PopupManager::Instance->CurrentlyActivePopup());
    CHECK(page.Order() == "cap, best cap, boots, ");
    CHECK(ItemManager::Instance->equippedItems.empty());
    CHECK(ItemManager::Instance->itemsInInventory.size() == 3);
}

TEST_CASE("An empty bag explains where new items come from") {
    Page page;
    const SceneObject& hint = *page.screen->object->FindChild("Body/Bag/List/Content/Nothing");
    CHECK_FALSE(hint.IsActiveSelf());
    ItemManager::Instance->itemsInInventory.clear();
    page.screen->RefreshItemGridContent();
    CHECK(hint.IsActiveSelf());
}

TEST_CASE("Each worn item shows its main value beside it") {
    Page page;
    UI_Item* legs = page.screen->GetSlot(ItemEquipmentType::LEGS);
    UI_Item* head = page.screen->GetSlot(ItemEquipmentType::HEAD);
    const SceneObject& value = *head->object->FindChild("MainValue");
    CHECK_FALSE(value.IsActive());
    for (UI_Item* tile : page.Tiles()) tile->item->itemLevel = 4;
    page.PutOn("cap");  // 40, plus 7 for each further level
    page.PutOn("boots");
    CHECK(value.Get<Label>()->GetText() == "Max HP\n+<color=#A7FF66>61</color>");
    CHECK(legs->object->FindChild("MainValue")->Get<Label>()->GetText() ==
          "\n+<color=#A7FF66>6</color>");
    GamesparksData::PlayerData.AcquiredTalents = {
        {{}, 7, Enumerations::Talents::EnhanceEquipment, 1}};
    InGameEvents::TalentUpgraded(7);  // 18% more of the 40, as the item panels say
    CHECK(value.Get<Label>()->GetText() == "Max HP\n+<color=#A7FF66>68</color>");
    CHECK(legs->object->FindChild("MainValue")->Get<Label>()->GetText() ==
          "\n+<color=#A7FF66>6</color>");  // 6.54, cut to a whole number
    page.Press(*head, "Buttons/Unequip");
    CHECK_FALSE(value.IsActive());
}

TEST_CASE("The hero's image glides on from where it is, even while the page is hidden") {
    Page page;
    SceneObject& heroImage = *page.screen->ModelTrackPoint;
    SceneObject& canvas = *heroImage.Root();
    SceneObject *left = Scenes::NewObject("left"), *right = Scenes::NewObject("right");
    left->SetPosition(canvas.ToWorld({-300, 0, 0}));
    right->SetPosition(canvas.ToWorld({300, 0, 0}));
    auto imageX = [&] { return canvas.ToLocal(heroImage.Position()).x; };
    float start = imageX();
    page.screen->MoveCharacterModel(*left);
    for (int frames = 0; frames < 10; ++frames) AdvanceFrame();
    float halfway = imageX();
    CHECK((halfway < start && halfway > -300));
    page.screen->object->SetActive(false);
    page.screen->MoveCharacterModel(*right);
    CHECK(imageX() == doctest::Approx(halfway));
    for (int frames = 0; frames < 30; ++frames) AdvanceFrame();
    CHECK(imageX() == doctest::Approx(300));
}

TEST_CASE(
    "Talents and items count only once in the page's values, however often they are updated") {
    Page page;
    const auto& stats = *page.screen->itemController->object->Get<PlayerParameters>();
    int damage = stats.CurrentDamage;
    GamesparksData::TalentData& talent = GamesparksData::TalentDataGS[2];
    talent.BaseValue = 10;
    talent.IncreasePerLevel = 5;
    GamesparksData::PlayerData.AcquiredTalents = {{{}, 2, Enumerations::Talents::Attack, 1}};
    for (int reads = 0; reads < 3; ++reads) page.screen->UpdatePlayerParametersStats();
    CHECK(stats.CurrentDamage == damage + 15);
    page.PutOn("cap");
    int health = stats.MaxHealth;
    GamesparksData::PlayerData.AcquiredTalents[0].Level = 2;
    page.screen->UpdatePlayerParametersStats();
    CHECK(stats.CurrentDamage == damage + 20);
    CHECK(stats.MaxHealth == health);
}

#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "game/economy/rewards/ChestCards.h"
#include "game/items/ItemManager.h"
#include "game/services/LocalizationController.h"
#include "tests/game/SignedInRoom.h"
#include "tests/game/menu/Menu.h"
#include "tests/game/menu/Walker.h"

// Texts shrink to fit their rectangle, down to the smallest size that their label allows.
static void CheckRoomFor(const Label& label) {
    if (label.fits || label.GetText().empty()) return;
    Vector2 needed = label.TextSize(), given = Rect::Of(*label.object)->Size();
    bool isCutOff = needed.x > given.x + 1 || needed.y > given.y + 1;
    bool isTiny = label.FontSize() < std::max(0.6f * label.FullSize(), 24.0f);
    CHECK_MESSAGE((!isCutOff && !isTiny), Walker::PathOf(*label.object), ": \"", label.GetText(),
                  "\" is cut off or tiny. Shorten it, or give it more room or a larger font");
}

static void InEveryLanguage(const std::function<void()>& check) {
    for (int language = 0; !NameOf(LanguageCodes(language)).empty(); ++language) {
        LocalizationController::SetLanguage(LanguageCodes(language));
        INFO(NameOf(LanguageCodes(language)));
        // Hidden texts would otherwise be translated only when they appear.
        for (LocalizationText* text : Scenes::FindAll<LocalizationText>(true))
            text->OnLanguageChanged();
        check();
    }
    LocalizationController::SetLanguage(LanguageCodes::EN);
}

TEST_CASE("All texts of the menu and of a run are readable in every language") {
    auto checkScene = [] {
        for (Label* label : Scenes::FindAll<Label>(true)) CheckRoomFor(*label);
    };
    SUBCASE("the menu") {
        Menu menu;
        InEveryLanguage(checkScene);
    }
    SUBCASE("a run") {
        SignedInRoom room;
        InEveryLanguage(checkScene);
    }
}

TEST_CASE("The names of items are readable on a crate's cards in every language") {
    Menu menu;
    auto* card = Create(TemplateNamed<ChestSprite2>("ChestItemCard"), Scenes::Find("Canvas"));
    InEveryLanguage([&] {
        for (int item : {110, 120, 210, 220, 310, 320, 410, 420, 510, 520, 610, 620}) {
            card->SetData(ChestCardOf(*ItemManager::CreateItem(item)));
            CheckRoomFor(*card->object->GetInChildren<Label>());
        }
    });
}

#include "game/items/ItemManager.h"
#include "tests/game/onboarding/FollowHand.h"
#include "tests/game/onboarding/IntoMenu.h"

// Waits until the menu points at something, and presses it. If it points at nothing, moves on
// towards the next run.
static void FollowMenu() {
    for (int frame = 0; frame < 300 && HandTarget().empty(); ++frame) AdvanceFrame();
    const CustomScreen* popup = PopupManager::Instance->CurrentlyActivePopup();
    bool isHome = ScreenScroll::Instance->GetCurrentlyActiveScreen()->name == "WorldScreen";
    if (!HandTarget().empty()) return TapHand();
    std::string button = isHome ? "WorldScreen/PlayAtOnce" : "Navigation/Row/World";
    if (popup) button = "ItemPanel/Buttons/Equip";
    Input::PostTap(button);
    AdvanceFrames(60);
}

TEST_CASE("A player who follows the pointing hand wears a weapon from the second run on") {
    TestSession session(true);
    ScriptedPlayer player;
    int runs = 0;
    for (std::string scene; runs < 2;) {
        REQUIRE(FrameNumber() < 60 * 60 * 20);
        IsInMenu() ? FollowMenu() : player.AdvanceFrame();
        bool isNew = std::exchange(scene, Scenes::ActiveName()) != Scenes::ActiveName();
        runs += isNew && Scenes::ActiveName() == "Arena_Start";
    }
    CHECK(ItemManager::Instance->equippedItems.size() == 1);
    session.Restart();
    REQUIRE(session.ReachMenu());
    CHECK(ItemManager::Instance->equippedItems.size() == 1);
}

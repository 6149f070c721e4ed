// Whoever lacks coins is offered the rest for gems.
#include <doctest/doctest.h>

#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "game/economy/shop/MissingGoldPopup.h"
#include "game/services/PopupManager.h"
#include "tests/game/backend/TestSession.h"

using GamesparksData::PlayerData;

TEST_CASE("Missing coins cost gems, rounded, and at least one") {
    TestSession session;
    REQUIRE(session.ReachMenu());
    GamesparksData::GameSettingsGS.OneDiamondValueInCoins = 100;
    const SceneObject& popup = *MissingGoldPopup::Instance->object;
    const Label& price = *popup.FindChild("Buttons/Buy/Text")->Get<Label>();
    struct {
        int missing;
        const char* price;
    } cases[] = {{250, "x2"}, {350, "x4"}, {30, "x1"}};
    for (auto& [missing, expected] : cases) {
        MissingGoldPopup::Instance->ShowPopup("", missing, "");
        CHECK(price.GetText() == expected);
    }
}

TEST_CASE("Missing coins are bought once, and only with gems left over") {
    TestSession session;
    REQUIRE(session.ReachMenu());
    const SceneObject& popup = *MissingGoldPopup::Instance->object;
    int coins = PlayerData.Coins;
    auto buy = [&](int gems) {
        PlayerData.Diamonds = gems;
        MissingGoldPopup::Instance->ShowPopup("Coins", 100, "");
        PopupManager::Instance->ShowPopup(popup.name);
        for (int taps = 0; taps < 2; ++taps) popup.FindChild("Buttons/Buy")->Get<Button>()->Click();
        CHECK_FALSE(PopupManager::Instance->PopupEnabled);
        for (int frames = 0; frames < 5; ++frames) AdvanceFrame();
    };
    buy(10);
    CHECK(PlayerData.Coins == coins);
    buy(11);
    CHECK(PlayerData.Coins == coins + 100);
}

// A downed hero without a revive rune is taken to the stage's shop, then back to the revive offer.
#include "engine/Input.h"
#include "engine/canvas/Label.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/platform/RemoteConfigData.h"
#include "game/services/ScreenControl.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/ReviveScreen.h"
#include "tests/game/SignedInRoom.h"

using GamesparksData::PlayerData;

namespace {
class Fallen : public SignedInRoom {
public:
    Fallen() : SignedInRoom({"Arena_Base"}) {
        RemoteConfigData::UseReviveRunes = true;
        PlayerData.ReviveRunes = 0;
        Hero().Stats()->CurrentHP = 0;
        AdvanceFrames(4 * 60);
        REQUIRE(ReviveScreen::IsShown());
    }
    static void Tap(const char* path) {
        Input::PostTap(path);
        AdvanceFrames(3);
    }
    static std::string OpenShop() {
        Tap("ReviveScreen/Panel/Offers/Rune");
        AdvanceFrames(30);
        for (const char* shop : {"RuneShopScreenPopup", "ShopScreenPopup"})
            if (IsOpen(shop)) return shop;
        return "";
    }
    static bool IsOpen(const char* name) {
        return Scenes::Find(name)->Get<CustomScreen>()->IsOpen();
    }
    static bool IsReviveOfferedAgain() {
        return IsOpen("ReviveScreen") && ReviveScreen::Instance->StartCountdown &&
               ReviveScreen::Instance->TimerText->GetText() == "5";
    }
};
}  // namespace

TEST_CASE_FIXTURE(Fallen,
                  "The rune shop opens, or the gem shop if gems are short; the countdown stops") {
    for (auto [gems, expected] : {std::pair{99, "ShopScreenPopup"}, {100, "RuneShopScreenPopup"}}) {
        PlayerData.Diamonds = gems;
        CHECK(OpenShop() == expected);
        AdvanceFrames(8 * 60);
        CHECK(IsOpen(expected));
        Tap(Text(expected, "/Panel/Close").c_str());
        CHECK(IsReviveOfferedAgain());
        AdvanceFrames(60);
    }
}

TEST_CASE_FIXTURE(Fallen, "The shop and the revive screen show the same number of coins") {
    Stage().CoinsCollected = 132;
    REQUIRE(OpenShop() == "RuneShopScreenPopup");
    auto coinsOn = [](const char* screen) {
        return Scenes::Find(screen)->FindChild("Top/Coins/Text")->Get<Label>()->GetText();
    };
    CHECK(coinsOn("RuneShopScreenPopup") == Text(PlayerData.Coins + 132));
    Tap("RuneShopScreenPopup/Panel/Close");
    CHECK(coinsOn("ReviveScreen") == coinsOn("RuneShopScreenPopup"));
}

TEST_CASE_FIXTURE(Fallen, "A player who buys runes revives with one of them") {
    int gems = PlayerData.Diamonds;
    REQUIRE(OpenShop() == "RuneShopScreenPopup");
    SUBCASE("too expensive") {
        PlayerData.Diamonds = gems = 20;
        backend->answers["CURRENCY_CONVERSION"] = {
            .HasErrors = true, .Errors = {}, .ScriptData = {}};
        Tap("RuneShopScreenPopup/Panel/Runes/2/Buy");
        AdvanceFrames(120);
        CHECK(IsOpen("RuneShopScreenPopup"));
        return;
    }
    for (int hastyTap = 0; hastyTap < 2; ++hastyTap) Tap("RuneShopScreenPopup/Panel/Runes/2/Buy");
    AdvanceFrames(68);
    CHECK(IsReviveOfferedAgain());
    CHECK(PlayerData.ReviveRunes == 4);  // the backend already had one
    CHECK(PlayerData.Diamonds == gems - 80);
    AdvanceFrames(30);
    Tap("ReviveScreen/Panel/Offers/Rune");
    AdvanceFrames(10);
    CHECK_FALSE(Hero().PlayerDied);
    CHECK(PlayerData.ReviveRunes == 3);
}

TEST_CASE_FIXTURE(Fallen, "Gems bought with money are added, and then the revive offer returns") {
    int gems = PlayerData.Diamonds;
    Tap(Text(OpenShop(), "/Panel/Gems/1/Buy").c_str());
    for (int frames = 0; frames < 300 && !IsOpen("ReviveScreen"); ++frames) AdvanceFrame();
    CHECK(IsReviveOfferedAgain());
    CHECK(PlayerData.Diamonds == gems + 80);
}

TEST_CASE_FIXTURE(Fallen, "A reply after the player has given up brings the runes, but no offer") {
    REQUIRE(OpenShop() == "RuneShopScreenPopup");
    backend->isSlow = true;
    Tap("RuneShopScreenPopup/Panel/Runes/1/Buy");
    Tap("RuneShopScreenPopup/Panel/Close");
    AdvanceFrames(30);
    Tap("ReviveScreen/Panel/GiveUp");
    AdvanceFrames(60);
    backend->ReleaseReplies();
    AdvanceFrames(120);
    CHECK(PlayerData.ReviveRunes == 2);
    CHECK(DeathScreen::Instance->IsInitialized);
    CHECK_FALSE(IsOpen("ReviveScreen"));
}

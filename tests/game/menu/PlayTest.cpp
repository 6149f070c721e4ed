#include "engine/Input.h"
#include "engine/canvas/CanvasGroup.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/economy/StarterPackPopup.h"
#include "game/menu/ButtonControl.h"
#include "game/modes/BossHuntInitializer.h"
#include "game/modes/BossHuntUnlock.h"
#include "game/services/PopupManager.h"
#include "game/stage/SceneControl.h"
#include "tests/game/backend/TestSession.h"

using GamesparksData::PlayerData;

namespace {
class Menu : public TestSession {
public:
    Menu() {
        REQUIRE(ReachMenu());
        AdvanceFrames(40);
    }
    static void Tap(const char* path) {
        Input::PostTap(path);
        AdvanceFrames(3);
    }
    static void PressPlay() { Tap("WorldScreen/PlayButton"); }
    static bool IsDark() {
        return Scenes::Find("Fade")->FindChild("Black")->Get<CanvasGroup>()->opacity > 0.9f;
    }
    static std::string Popup() {
        CustomScreen* popup = PopupManager::Instance->CurrentlyActivePopup();
        return popup ? popup->object->name : "";
    }
    std::vector<Json> Sent(const std::string& event) const {
        std::vector<Json> sent;
        for (auto& exchange : backend->exchanges)
            if (exchange.event == event) sent.push_back(exchange.attribute);
        return sent;
    }
};
}  // namespace

TEST_CASE("Five energy open the chapter, and less opens the offer of more") {
    for (int energy : {4, 5}) {
        Menu menu;
        int owned = std::exchange(PlayerData.Energy, energy);
        menu.PressPlay();
        menu.PressPlay();  // too eager
        AdvanceFrames(40);
        CHECK(menu.Sent("DT_UPDATE_LOADOUT").size() == 1);
        CHECK(menu.Sent("DEBIT_CURRENCY").size() == (energy < 5 ? 0 : 1));
        CHECK(SceneControl::CurrentScene == (energy < 5 ? 0 : 1));
        if (energy < 5) {
            CHECK(menu.Popup() == "EnergyPopup");
            continue;
        }
        CHECK(PlayerData.Energy == owned - 5);
        CHECK(SceneControl::LevelsToLoad.size() == GamesparksData::ChapterDataGS[2].Levels.size());
        CHECK(menu.Sent("GET_ONBOARDING_ITEMS").at(0)["PLAY_COUNT"].Int() == 1);

        SceneControl::Instance->LoadMenuScene();  // and once more
        AdvanceFrames(40);
        menu.PressPlay();
        AdvanceFrames(40);
        CHECK(SceneControl::CurrentScene == 1);
        CHECK(PlayerData.Energy == owned - 10);
    }
}

TEST_CASE("When nobody takes the energy the menu comes back, and Play works again") {
    Menu menu;
    int energy = PlayerData.Energy;
    SUBCASE("refused") {
        menu.backend->failsOnce = true;
        menu.PressPlay();
        AdvanceFrames(60);
    }
    SUBCASE("no connection") {
        menu.PressPlay();
        menu.backend->SetAvailable(false);
        AdvanceFrames(60);
        menu.backend->SetAvailable(true);
    }
    SUBCASE("no answer for a long time") {
        menu.backend->isSlow = true;
        menu.PressPlay();
        AdvanceFrames(60);
        CHECK(menu.IsDark());
        AdvanceFrames(600);
        menu.backend->isSlow = false;
        for (auto& answer : menu.backend->keptAnswers) answer();
        AdvanceFrames(60);
        CHECK(PlayerData.Energy == energy - 5);  // it was paid all the same
        energy -= 5;
    }
    CHECK(Scenes::ActiveName() == "MenuScene");
    CHECK_FALSE(menu.IsDark());
    CHECK_FALSE(GameSettings::DisableMapDragAndTap);
    AdvanceFrames(90);  // the message goes
    menu.PressPlay();
    AdvanceFrames(40);
    CHECK(SceneControl::CurrentScene == 1);
    CHECK(PlayerData.Energy == energy - 5);
}

TEST_CASE("Energy can be bought where it is missing") {
    Menu menu;
    int energy = PlayerData.Energy, gems = PlayerData.Diamonds;
    REQUIRE(gems == 100);
    menu.Tap("TopBar/Row/Energy");
    REQUIRE(menu.Popup() == "EnergyPopup");
    AdvanceFrames(40);
    PlayerData.Diamonds = 300;  // the backend knows of less
    menu.backend->isSlow = true;
    menu.Tap("EnergyPopup/Buttons/Buy");
    menu.Tap("EnergyPopup/Buttons/Buy");
    menu.backend->isSlow = false;
    for (auto& answer : menu.backend->keptAnswers) answer();
    CHECK(menu.Sent("CURRENCY_CONVERSION").size() == 1);
    CHECK(PlayerData.Energy == energy + 20);
    CHECK(PlayerData.Diamonds == 0);
    CHECK(menu.Popup() == "");
    AdvanceFrames(40);
    menu.Tap("TopBar/Row/Energy");
    AdvanceFrames(40);
    menu.Tap("EnergyPopup/Buttons/Buy");
    CHECK(PlayerData.Energy == energy + 20);
    CHECK(menu.Sent("CURRENCY_CONVERSION").size() == 1);
}

TEST_CASE("A day has a free hunt and one for energy") {
    Menu menu;
    BossHuntUnlock::IsUnlocked = true;
    struct Visit {
        int energy, price;
        bool hunts;
        const char* popup;
    };
    for (Visit visit : std::vector<Visit>{{0, 0, true, ""},
                                          {9, 0, false, "EnergyPopup"},
                                          {10, 10, true, ""},
                                          {20, 0, false, ""}}) {
        CAPTURE(visit.energy);
        BossHuntInitializer::SceneToLoad = "Arena_Start";
        int owned = std::exchange(PlayerData.Energy, visit.energy);
        size_t asked = menu.Sent("PLAY_BOSS_HUNT").size();
        auto* hub = Scenes::FindFirst<ButtonControl>();
        for (int taps = 0; taps < 2; ++taps) hub->OnBossHuntClick();
        AdvanceFrames(60);
        CHECK(menu.Sent("PLAY_BOSS_HUNT").size() == asked + visit.hunts);
        CHECK((Scenes::ActiveName() == "Arena_Start") == visit.hunts);
        if (!visit.hunts) CHECK(menu.Popup() == visit.popup);
        if (!visit.hunts) PlayerData.Energy = owned;
        CHECK(PlayerData.Energy == owned - visit.price);
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(60);
    }
    menu.backend->failsOnce = true;
    PlayerData.BossHuntData.PlayCount = 0;
    Scenes::FindFirst<ButtonControl>()->OnBossHuntClick();
    AdvanceFrames(60);
    CHECK_FALSE(menu.IsDark());
}

TEST_CASE("The starter pack is offered once, to who has played and owns something") {
    Menu menu;
    Scenes::NewObject("Offer")->Add<StarterPackPopup>();
    Scenes::Find("Offer")->KeepAcrossScenes();
    auto isOffered = [&] {
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(60);
        return Preferences::GetInt("SHOW_STARTER_PACK", -1) == 1;
    };
    CHECK_FALSE(isOffered());
    PlayerData.PlaythroughData = {{.ChapterIndex = 2, .PlayCount = 3}};
    PlayerData.Inventory.resize(2);
    CHECK_FALSE(isOffered());
    PlayerData.Scrolls.resize(1);
    CHECK(isOffered());
}

TEST_CASE("A spent ticket comes back after two hours") {
    Menu menu;
    int tickets = PlayerData.Tickets;
    GamesparksCommonRequests::DebitCurrency(CurrencyType::Ticket, 1, "CHALLENGE",
                                            GamesparksData::UserData::CreditDebitCurrencyResponse);
    AdvanceFrames(3);
    REQUIRE(PlayerData.Tickets == tickets - 1);
    menu.now += 2 * Menu::Hour - 1000;
    SceneControl::Instance->LoadMenuScene();
    AdvanceFrames(30);
    CHECK(PlayerData.Tickets == tickets - 1);
    menu.now += 1000;
    AdvanceFrames(90);
    CHECK(PlayerData.Tickets == tickets);
}

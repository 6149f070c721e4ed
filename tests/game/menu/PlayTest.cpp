#include "engine/Input.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/InternetConnectionCheck.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/economy/shop/StarterPackPopup.h"
#include "game/menu/ButtonControl.h"
#include "game/menu/ScreenScroll.h"
#include "game/modes/BossHuntUnlock.h"
#include "game/services/PopupManager.h"
#include "game/skills/SkillControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/ModificatorManager.h"
#include "game/stage/SceneControl.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;

TEST_CASE("Playing a chapter costs five energy; with less, an offer to get more opens") {
    for (int energy : {4, 5}) {
        Menu menu;
        int owned = std::exchange(PlayerData.Energy, energy);
        const std::vector<int> table{70, 700};
        int row = GamesparksData::ChapterDataGS[2].CharacterLevelUpID;
        GamesparksData::CharacterLevelUpParametersGS.at(row).XpParameters = table;
        menu.PressPlay();
        if (energy == 5) menu.PressPlay();  // an impatient second press
        AdvanceFrames(40);
        CHECK(menu.Sent("DT_UPDATE_LOADOUT").size() == (energy < 5 ? 0 : 1));
        CHECK(menu.Sent("DEBIT_CURRENCY").size() == (energy < 5 ? 0 : 1));
        CHECK(SceneControl::CurrentScene == (energy < 5 ? 0 : 1));
        if (energy < 5) {
            CHECK(menu.Popup() == "EnergyPopup");
            continue;
        }
        CHECK(PlayerData.Energy == owned - 5);
        CHECK(SceneControl::LevelsToLoad.size() == GamesparksData::ChapterDataGS[2].Levels.size());
        CHECK(menu.Sent("GET_ONBOARDING_ITEMS").at(0)["PLAY_COUNT"].Int() == 1);
        CHECK(GameControl::Instance->XpToLevelUp == table);

        SceneControl::Instance->LoadMenuScene();  // a second run works the same way
        AdvanceFrames(40);
        menu.PressPlay();
        AdvanceFrames(40);
        CHECK(SceneControl::CurrentScene == 1);
        CHECK(PlayerData.Energy == owned - 10);
    }
}

TEST_CASE("If the energy can't be charged, the menu returns and Play works again") {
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
        menu.backend->ReleaseReplies();
        AdvanceFrames(60);
        CHECK(PlayerData.Energy == energy - 5);  // charged all the same, so the next run is free
    }
    CHECK(Scenes::ActiveName() == "MenuScene");
    CHECK_FALSE(menu.IsDark());
    AdvanceFrames(90);  // the message disappears
    CHECK_FALSE(GameSettings::DisableMapDragAndTap);
    menu.PressPlay();
    AdvanceFrames(40);
    CHECK(SceneControl::CurrentScene == 1);
    CHECK(PlayerData.Energy == energy - 5);
}

TEST_CASE("A tap while the run starts doesn't cancel the chosen power-ups") {
    Menu menu;
    menu.OpenPowerUps();
    AdvanceFrames(40);
    menu.Tap("PowerUpPopup/Cards/1");
    int gems = PlayerData.Diamonds;
    menu.backend->isSlow = true;
    menu.Tap("PowerUpPopup/Play");
    AdvanceFrames(30);
    REQUIRE(menu.IsDark());
    for (bool isDown : {true, false}) Input::PostTouch(0, {0.5f, 0.02f}, isDown);
    AdvanceFrames(5);
    CHECK(menu.Popup() == "PowerUpPopup");
    CHECK(PlayerData.Diamonds == gems);  // they would be refunded if the choice was cancelled
}

TEST_CASE("Energy regenerates only up to its maximum") {
    Menu menu;
    Json soon{{"ServerTime", menu.now}, {"EnergyRewardTimer", menu.now + 1000}};
    menu.backend->answers["GET_REWARD_TIMERS"] = {
        .HasErrors = false, .Errors = {}, .ScriptData = {{"RESPONSE", soon}}};
    const int maximum = GamesparksData::GameSettingsGS.MaximumEnergyAmount;
    for (int energy : {maximum - 1, maximum + 1}) {
        CAPTURE(energy);
        size_t sent = menu.Sent("CREDIT_CURRENCY").size();
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(30);
        PlayerData.Energy = energy;
        AdvanceFrames(90);
        CHECK((menu.Sent("CREDIT_CURRENCY").size() > sent) == (energy < maximum));
    }
}

TEST_CASE("Energy can be bought from the top bar, as long as the gems last") {
    Menu menu;
    int energy = PlayerData.Energy, gems = PlayerData.Diamonds;
    REQUIRE(gems == 100);
    menu.Tap("TopBar/Row/Energy");
    REQUIRE(menu.Popup() == "EnergyPopup");
    AdvanceFrames(40);
    PlayerData.Diamonds = 300;  // the backend's balance is lower
    menu.backend->isSlow = true;
    menu.Tap("EnergyPopup/Buttons/Buy");
    menu.Tap("EnergyPopup/Buttons/Buy");
    menu.backend->isSlow = false;
    menu.backend->ReleaseReplies();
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

TEST_CASE("The energy popup shows and sells what the backend's settings say") {
    Menu menu;
    GamesparksData::GameSettingsGS.EnergyPrices = {{7, 33}};
    GamesparksData::GameSettingsGS.VideoEnergy = 9;
    SceneControl::Instance->LoadMenuScene();
    AdvanceFrames(30);
    menu.Tap("TopBar/Row/Energy");
    AdvanceFrames(40);
    auto textOf = [](const char* part) {
        return Scenes::Find("EnergyPopup")->FindChild(part)->Get<Label>()->GetText();
    };
    CHECK(textOf("Buttons/Video/Text") == "+9");
    CHECK(textOf("Buttons/Buy/Gain") == "+7");
    CHECK(textOf("Buttons/Buy/Text") == "x33");
    menu.Tap("EnergyPopup/Buttons/Buy");
    REQUIRE(menu.Sent("CURRENCY_CONVERSION").size() == 1);
    const Json bought =
        menu.Sent("CURRENCY_CONVERSION")[0][GamesparksShortCodes::E_CONVERSION_DATA];
    CHECK(bought[GamesparksShortCodes::P_CONVERT_CURRENCY_AMMOUNT].Int() == 33);
    CHECK(bought[GamesparksShortCodes::P_RESULT_CURRENCY_AMMOUNT].Int() == 7);
}

TEST_CASE("Each day has one free boss hunt and one for energy") {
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
        int owned = std::exchange(PlayerData.Energy, visit.energy);
        size_t asked = menu.Sent("PLAY_BOSS_HUNT").size();
        auto* hub = Scenes::FindFirst<ButtonControl>();
        for (int taps = 0; taps < 2; ++taps) hub->OnBossHuntClick();
        AdvanceFrames(60);
        CHECK(menu.Sent("PLAY_BOSS_HUNT").size() == asked + visit.hunts);
        CHECK(Scenes::ActiveName().starts_with("BossHunt") == visit.hunts);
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

TEST_CASE("A hunt confirmed only after the player has chosen another run isn't used up") {
    Menu menu;
    BossHuntUnlock::IsUnlocked = true;
    int energy = PlayerData.Energy, price = 0, room = 1;
    menu.backend->isSlow = true;
    Scenes::FindFirst<ButtonControl>()->OnBossHuntClick();
    AdvanceFrames(12 * 60);
    REQUIRE_FALSE(menu.IsDark());  // the menu has given up waiting
    SUBCASE("a chapter") {
        menu.PressPlay();
        price = 5;
    }
    SUBCASE("a challenge") {
        PopupManager::Instance->ShowPopup("ChallengesPopup");
        AdvanceFrames(40);
        menu.Tap("ChallengesPopup/Cards/4/Enter");
    }
    SUBCASE("the hunt again") {
        Scenes::FindFirst<ButtonControl>()->OnBossHuntClick();
    }
    SUBCASE("the hunt again, and closes the game before it is confirmed") {
        Scenes::FindFirst<ButtonControl>()->OnBossHuntClick();
        AdvanceFrames(60);
        menu.backend->heldReplies.pop_back();
        room = 0;
    }
    AdvanceFrames(60);
    menu.backend->isSlow = false;
    menu.backend->ReleaseReplies();
    AdvanceFrames(60);
    CHECK(SceneControl::CurrentScene == room);
    menu.Restart();  // a hunt that is cut short is refunded, too
    REQUIRE(menu.ReachMenu());
    AdvanceFrames(10);
    CHECK(PlayerData.BossHuntData.PlayCount == 0);
    CHECK(PlayerData.Energy == energy - price);
}

TEST_CASE("The starter pack is offered once, to players with some runs and items") {
    Menu menu;
    Preferences::SetInt("SHOW_STARTER_PACK", -1);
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
    Preferences::SetInt("UITutorial BlueprintTutorial", 2);  // has finished the blueprint tutorial
    CHECK_FALSE(isOffered());
    Preferences::SetInt("UITutorial BlueprintTutorial", 1);
    GamesparksCommonRequests::DebitCurrency(CurrencyType::Energy, PlayerData.Energy, "PLAY",
                                            GamesparksData::UserData::CreditDebitCurrencyResponse);
    AdvanceFrames(3);
    CHECK_FALSE(isOffered());  // out of energy: the free energy comes first
    menu.Tap("FreeEnergyPopup/Claim");
    AdvanceFrames(60);
    menu.Tap("RewardScreen/Screen/Close");
    for (int left = 300; left > 0 && menu.Popup().empty(); --left) AdvanceFrame();
    CHECK(menu.Popup() == "StarterPackPopup");
    const SceneObject* energy = Scenes::Find("TopBar")->FindChild("Row/Energy/Text");
    CHECK(energy->Get<Label>()->GetText() == "20/20");  // no energy flies across the offer
    AdvanceFrames(5);
    SUBCASE("it isn't offered again") {
        CHECK(isOffered());
        CHECK(menu.Popup() == "");
    }
    SUBCASE("a rating is asked for on a later visit, and only once") {
        Preferences::SetInt("RateUsCounter", 2);
        Preferences::Remove("DontShowRateUs");
        menu.Tap("StarterPackPopup/Close");
        AdvanceFrames(180);
        CHECK(menu.Popup() == "");
        for (const char* expected : {"RateUsPopup", ""}) {
            SceneControl::Instance->LoadMenuScene();
            AdvanceFrames(60);
            CHECK(menu.Popup() == expected);
        }
    }
    SUBCASE("it waits in the shop if the game was closed in the meantime") {
        menu.Restart();
        REQUIRE(menu.ReachMenu());
        CHECK(StarterPackPopup::IsInShop());
        int64_t end = PlayerData.StarterPackTimer;
        menu.now += menu.Hour;
        PopupManager::Instance->ShowPopup("StarterPackPopup");
        AdvanceFrames(40);
        menu.Tap("StarterPackPopup/Close");  // looking at it again doesn't extend the offer
        CHECK(menu.Popup() == "");
        CHECK(PlayerData.StarterPackTimer == end);
    }
}

TEST_CASE("A player who runs out of energy gets some for free, but only once") {
    Menu menu;
    AdvanceFrames(60);  // he still has energy
    for (const std::string offered : {"FreeEnergyPopup", ""}) {
        GamesparksCommonRequests::DebitCurrency(
            CurrencyType::Energy, PlayerData.Energy, "PLAY",
            GamesparksData::UserData::CreditDebitCurrencyResponse);
        AdvanceFrames(3);
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(60);
        CHECK(menu.Popup() == offered);
        menu.Tap("FreeEnergyPopup/Claim");
        AdvanceFrames(60);
        menu.Tap("RewardScreen/Screen/Close");
        AdvanceFrames(180);
    }
}

TEST_CASE("A spent ticket comes back after twelve hours") {
    Menu menu;
    int tickets = PlayerData.Tickets;
    GamesparksCommonRequests::DebitCurrency(CurrencyType::Ticket, 1, "CHALLENGE",
                                            GamesparksData::UserData::CreditDebitCurrencyResponse);
    AdvanceFrames(3);
    REQUIRE(PlayerData.Tickets == tickets - 1);
    menu.now += 12 * Menu::Hour - 1000;
    SceneControl::Instance->LoadMenuScene();
    AdvanceFrames(30);
    CHECK(PlayerData.Tickets == tickets - 1);
    menu.now += 1000;
    AdvanceFrames(90);
    CHECK(PlayerData.Tickets == tickets);
}

// ---- Power-ups ----

namespace {
class PowerUpMenu : public Menu {
public:
    // Offers only these, one of each tier.
    void Offer(std::set<int> ids) {
        std::erase_if(GamesparksData::PowerUpConfigurationDataGS,
                      [&](auto& entry) { return !ids.contains(entry.first); });
    }
    static void TapCard(int card) { Tap(Text("PowerUpPopup/Cards/", card).c_str()); }
    std::vector<int> GemsPaid() const {
        std::vector<int> paid;
        for (const Json& sent : Sent("DEBIT_CURRENCY")) {
            const Json& debit = sent["CURRENCY_DATA"];
            if (debit["CURRENCY_TYPE"].Text() == "Diamond")
                paid.push_back(debit["CURRENCY_AMMOUNT"].Int());
        }
        return paid;
    }
    static std::multiset<Skills> HeroSkills() {
        std::multiset<Skills> skills;
        for (auto& skill : Player::Instance->SkillControl->GetAllSkills())
            skills.insert(skill->SkillEnum);
        return skills;
    }
    static void BeginRun() {
        for (int i = 0; i < 120 && !Player::Instance; ++i) AdvanceFrame();
        REQUIRE(Player::Instance);
        AdvanceFrames(5);
    }
};
}  // namespace

TEST_CASE("Three power-ups apply to one run only, and are paid for as it starts") {
    struct {
        std::set<int> offered;
        std::multiset<Skills> skills;
        float health;
        int revives, runes;
    } const cases[] = {{{1, 2, 4}, {Skills::FlameBullet}, 1.5f, 2, 0},
                       {{3, 5, 6},
                        {Skills::Ricochet, Skills::DoubleBarrel, Skills::WeaponPowerMajor,
                         Skills::RateOfFireMajor, Skills::CriticalHitMajor},
                        1,
                        1,
                        0},
                       {{1, 4, 7}, {Skills::FlameBullet}, 1, 2, 1}};
    for (auto& c : cases) {
        CAPTURE(&c - cases);
        PowerUpMenu menu;
        menu.Offer(c.offered);
        int runes = PlayerData.ReviveRunes;
        menu.OpenPowerUps();
        for (int card : {1, 2, 3}) menu.TapCard(card);
        CHECK(PlayerData.Diamonds == 40);
        CHECK(menu.GemsPaid().empty());
        menu.Tap("PowerUpPopup/Play");
        menu.Tap("PowerUpPopup/Play");
        menu.BeginRun();
        PlayerParameters& stats = *Player::Instance->Stats();
        CHECK(menu.HeroSkills() == c.skills);
        CHECK(stats.MaxHealth == int(stats.BaseHP * c.health));
        CHECK(stats.CurrentHP == stats.MaxHealth);
        CHECK(PlayerData.RemainingRevives == c.revives);
        CHECK(PlayerData.ReviveRunes == runes + c.runes);
        CHECK(PlayerData.Diamonds == 40);
        CHECK(menu.GemsPaid() == std::vector{60});

        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(40);
        menu.PressPlay();
        menu.BeginRun();
        CHECK(menu.HeroSkills().empty());
        CHECK(menu.GemsPaid().size() == 1);
    }
}

TEST_CASE("Unused power-ups are refunded however the popup is left, and never apply later") {
    const std::map<std::string, std::function<void(PowerUpMenu&)>> waysOut = {
        {"its cross", [](auto& menu) { menu.Tap("PowerUpPopup/Close"); }},
        {"a tap beside it",
         [](auto&) {
             for (bool isDown : {true, false}) Input::PostTouch(0, {0.5f, 0.97f}, isDown);
         }},
        {"opened once more",
         [](auto& menu) {
             PopupManager::Instance->ShowPopup("PowerUpPopup");
             CHECK(PlayerData.Diamonds == 100);
             menu.TapCard(1);
             CHECK(PlayerData.Diamonds == 90);
             menu.Tap("PowerUpPopup/Close");
         }},
        {"another popup", [](auto&) { PopupManager::Instance->ShowPopup("SettingsScreen"); }},
        {"no answer to Play",
         [](auto& menu) {
             menu.backend->failsOnce = true;
             menu.Tap("PowerUpPopup/Play");
             AdvanceFrames(60);
         }},
        {"changed minds",
         [](auto& menu) {
             for (int card : {1, 2}) menu.TapCard(card);
             CHECK(PlayerData.Diamonds == 100);
             menu.Tap("PowerUpPopup/Close");
         }},
        {"too few gems",
         [](auto& menu) {
             PlayerData.Diamonds = 29;
             menu.TapCard(3);
             AdvanceFrames(2);
             CHECK(PlayerData.Diamonds == 59);
             PlayerData.Diamonds = 100;
         }},
        {"just enough gems",
         [](auto& menu) {
             PlayerData.Diamonds = 30;
             menu.TapCard(3);
             CHECK(PlayerData.Diamonds == 0);
             PlayerData.Diamonds = 40;
             menu.Tap("PowerUpPopup/Close");
         }},
        {"another run",
         [](auto&) {
             SceneControl::Instance->SetLevelsToLoad(GamesparksData::ChapterDataGS[2].Levels, 60);
             SceneControl::Instance->LoadScene();
         }},
        {"a new session", [](auto&) {
             GamesparksCommonRequests::RestartSession();
             AdvanceFrames(300);
         }}};
    for (auto& [name, leave] : waysOut) {
        CAPTURE(name);
        PowerUpMenu menu;
        menu.OpenPowerUps();
        for (int card : {1, 2}) menu.TapCard(card);
        REQUIRE(PlayerData.Diamonds == 70);
        // An unrelated payout in the meantime.
        GamesparksCommonRequests::CreditCurrency(
            CurrencyType::Energy, 5, "AD_WATCHED",
            GamesparksData::UserData::CreditDebitCurrencyResponse);
        AdvanceFrames(3);
        CHECK(PlayerData.Diamonds == 70);
        leave(menu);
        AdvanceFrames(30);
        CHECK(PlayerData.Diamonds == 100);

        SceneControl::Instance->SetLevelsToLoad(GamesparksData::ChapterDataGS[2].Levels, 60);
        SceneControl::Instance->LoadScene();  // without the popup, as the boss hunt does
        menu.BeginRun();
        CHECK(menu.HeroSkills().empty());
        CHECK(PlayerData.RemainingRevives == 1);
        CHECK(menu.GemsPaid().empty());
    }
}

TEST_CASE("Lacking the gems for a power-up leads to the shop, unless something else is opened") {
    for (bool opensAnotherPopup : {false, true}) {
        PowerUpMenu menu;
        ScreenScroll& pages = *ScreenScroll::Instance;
        pages.Screen(0)->SetActive(true);
        pages.SetupScreens();
        menu.OpenPowerUps();
        PlayerData.Diamonds = 0;
        menu.TapCard(3);
        AdvanceFrames(20);
        if (opensAnotherPopup) PopupManager::Instance->ShowPopup("SettingsScreen");
        AdvanceFrames(60);
        CHECK(pages.GetCurrentlyActiveScreen() == pages.Screen(opensAnotherPopup ? 2 : 0));
        CHECK(menu.Popup() == (opensAnotherPopup ? "SettingsScreen" : ""));
    }
}

TEST_CASE("A modificator stacks with power-ups") {
    int damage[2];
    for (bool hasPowerups : {false, true}) {
        PowerUpMenu menu;
        menu.Offer({2, 3, 4});
        menu.OpenPowerUps();
        if (hasPowerups)
            for (int card : {1, 3}) menu.TapCard(card);
        ModificatorManager::Instance->ConvertEnumToModificator(Modificators::PlayerBuff);
        menu.Tap("PowerUpPopup/Play");
        menu.BeginRun();
        damage[hasPowerups] = Player::Instance->Stats()->CurrentDamage;
    }
    CHECK(damage[true] == doctest::Approx(damage[false] * 1.3f).epsilon(0.01));
}

TEST_CASE("Going offline as a run starts neither charges for power-ups nor applies them") {
    PowerUpMenu menu;
    menu.Offer({1, 2, 4});
    menu.OpenPowerUps();
    for (int card : {1, 2, 3}) menu.TapCard(card);
    menu.Tap("PowerUpPopup/Play");
    while (menu.Sent("DEBIT_CURRENCY").empty()) AdvanceFrame();  // until the energy is charged
    InternetConnectionCheck::HasInternet = false;
    menu.BeginRun();
    CHECK(menu.HeroSkills().empty());
    CHECK(PlayerData.RemainingRevives == 1);
    CHECK(PlayerData.Diamonds == 100);
    CHECK(menu.GemsPaid().empty());
}

TEST_CASE("The offered power-ups stay the same until a run starts") {
    PowerUpMenu menu;
    auto offered = [&] {
        std::string icons;
        for (const char* card : {"1", "2", "3"})
            icons += Scenes::Find("PowerUpPopup")
                         ->FindChild(Text("Cards/", card, "/Window/Icon"))
                         ->Get<Image>()
                         ->sprite.name +
                     " ";
        return icons;
    };
    menu.OpenPowerUps();
    std::string first = offered();
    for (int visit = 0; visit < 8; ++visit) {
        menu.Tap("PowerUpPopup/Close");
        if (visit == 4) SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(40);
        menu.OpenPowerUps();
    }
    std::set<std::string> others;
    for (int run = 0; run < 3; ++run) {
        PlayerData.Energy = 20;
        menu.Tap("PowerUpPopup/Play");
        menu.BeginRun();
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(40);
        menu.OpenPowerUps();
        others.insert(offered());
    }
    CHECK(others.size() > 1);
}

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/menu/TopBarUiNew.h"
#include "game/services/MenuCover.h"
#include "game/services/PageTrial.h"
#include "tests/game/backend/TestSession.h"

using GamesparksData::PlayerData;

static SceneObject* PartOfBar(const char* name) {
    return Scenes::FindFirst<TopBarUiNew>()->object->FindChild(std::string("Row/") + name);
}
static std::string Shown(const char* name) {
    return PartOfBar(name)->FindChild("Text")->Get<Label>()->GetText();
}
static float LevelFill() {
    return PartOfBar("Level/Bar/Fill")->Get<Image>()->fill;
}

static void OpenBar(const char* page = "EquipmentScreen") {  // a page that has the bar
    PageTrial::Start(page);
    for (int i = 0; i < 300 && Scenes::ActiveName() != "PageTrial"; ++i) AdvanceFrame();
    AdvanceFrames(90);
}
static void ReturnFromRun() {
    GameSettings::HasPlayedGame = true;
    Scenes::Load("PageTrial");
    AdvanceFrames(3);
}

// Waits until the first coin has reached the bar.
static void AwaitCoins() {
    std::string before = Shown("Coins");
    for (int frame = 0; frame < 90 && Shown("Coins") == before; ++frame) AdvanceFrame();
}

TEST_CASE("The top bar counts up gained coins, and deducts spent ones at once") {
    TestSession session;
    OpenBar();
    int before = PlayerData.Coins;
    CHECK(Shown("Coins") == Text(before));
    struct Case {
        int gain, step;
    };
    for (auto [gain, step] : {Case{300, 15}, Case{50, 2}, Case{10, 0}}) {  // halves round to even
        PlayerData.Coins += gain;
        AwaitCoins();
        AdvanceFrames(3);
        if (step > 0) CHECK(std::stoi(Shown("Coins")) == before + step * 2);
        AdvanceFrames(65);
        CHECK(Shown("Coins") == Text(before += gain));
    }
    SceneObject* card = Scenes::NewObject("Card");
    card->Add<MenuCover>();
    PlayerData.Coins += 500;
    AdvanceFrames(90);
    CHECK(Shown("Coins") == Text(before));  // covered, so it doesn't count yet
    card->Destroy();
    AwaitCoins();
    CHECK(std::stoi(Shown("Coins")) > before);
    PlayerData.Coins = before = 40;  // spent while it is still counting
    AdvanceFrames(2);
    CHECK(Shown("Coins") == "40");
    AdvanceFrames(70);
    CHECK(Shown("Coins") == "40");
}

TEST_CASE("Each level gained in a run fills the bar once") {
    TestSession session;
    OpenBar();
    auto& levels = GamesparksData::UserLevelUpParametersGS;
    int first = PlayerData.Level;
    PlayerData.Level = first + 2;
    int from = levels[first + 1].XpToNextLevel, to = levels[first + 2].XpToNextLevel;
    PlayerData.CurrentXP = (from + to) / 2;
    ReturnFromRun();
    CHECK(Shown("Level") == Text(first));
    std::string seen;
    for (int frame = 0; frame < 600; ++frame) {
        AdvanceFrame();
        if (!seen.ends_with(Shown("Level"))) seen += " " + Shown("Level");
    }
    CHECK(seen == Text(" ", first, " ", first + 1, " ", first + 2));
    CHECK(LevelFill() == doctest::Approx(0.5f).epsilon(0.02));

    PlayerData.Level = first;  // another player has signed in on this device
    PlayerData.CurrentXP = 0;
    ReturnFromRun();
    AdvanceFrames(90);
    CHECK(Shown("Level") == Text(first));
    CHECK(LevelFill() == 0);
}

TEST_CASE("Other top bars show the same amounts") {
    TestSession session;
    int owned = 0;
    auto shown = [](const char* bar, const char* amount) {
        return Scenes::Find(bar)->FindChild(Text("Row/", amount, "/Text"))->Get<Label>()->GetText();
    };
    SUBCASE("over a wheel") {
        OpenBar("TopBarCopy");
        Scenes::Find("Canvas")->FindChild("Bars")->SetActive(true);
        AdvanceFrames(90);
        owned = PlayerData.Coins += 300;
        AwaitCoins();
        CHECK(shown("TopBarCopy", "Coins") == Shown("Coins"));  // while it is counting
        AdvanceFrames(80);
        CHECK(shown("TopBarCopy", "Coins") == Text(owned));
        CHECK(shown("TopBarCopy", "Energy") == Shown("Energy"));
    }
    SUBCASE("on pages outside the menu") {
        OpenBar("PageTopBar");
        owned = PlayerData.Coins;
        CHECK(shown("PageTopBar", "Coins") == Text(owned));
        PlayerData.Coins += 300;
        AdvanceFrames(7);
        CHECK(shown("PageTopBar", "Coins") == Text(owned + 30));
        AdvanceFrames(65);
        CHECK(shown("PageTopBar", "Coins") == Text(owned + 300));
        PlayerData.Coins = 5;
        AdvanceFrames(2);
        CHECK(shown("PageTopBar", "Coins") == "5");
    }
    SUBCASE("in a stage, once visible") {
        OpenBar();
        SceneObject* screen = Scenes::NewObject("Screen");
        auto* visibility = screen->Add<CanvasGroup>();
        visibility->opacity = 0;
        SceneObject* bar = Create(TemplateNamed("StageTopBar"), {}, {}, screen);
        auto* coins = bar->FindChild("Coins/Text")->Get<Label>();
        AdvanceFrames(2);
        CHECK(coins->GetText() == "0");
        visibility->opacity = 0.1f;
        AdvanceFrames(2);
        CHECK(coins->GetText() == Text(PlayerData.Coins));
    }
}

TEST_CASE("The top bar shows no balances until the player is signed in") {
    TestSession session;
    Scenes::Load("MenuScene");
    AdvanceFrames(3);
    REQUIRE_FALSE(GamesparksAuthenticationManager::GamesparksInitialized);
    for (const char* part : {"Energy", "Coins", "Gems"}) CHECK(Shown(part) == "-");
    CHECK(LevelFill() == 0);
}

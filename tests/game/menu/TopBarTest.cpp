#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/menu/TopBarUiNew.h"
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

static void OpenBar() {
    PageTrial::Start("TopBar");
    for (int i = 0; i < 300 && Scenes::ActiveName() != "PageTrial"; ++i) AdvanceFrame();
    AdvanceFrames(90);
}
static void ReturnFromRun() {
    GameSettings::HasPlayedGame = true;
    Scenes::Load("PageTrial");
    AdvanceFrames(3);
}

TEST_CASE("The top bar counts coins up, and takes them off at once") {
    TestSession session;
    OpenBar();
    int before = PlayerData.Coins;
    CHECK(Shown("Coins") == Text(before));
    struct Case {
        int gain, step;
    };
    for (auto [gain, step] : {Case{300, 15}, Case{50, 2}, Case{10, 0}}) {  // halves go to even
        PlayerData.Coins += gain;
        AdvanceFrames(7);
        CHECK((std::stoi(Shown("Coins")) - before) == (step > 0 ? step * 2 : 0));
        AdvanceFrames(65);
        CHECK(Shown("Coins") == Text(before += gain));
    }
    PlayerData.Coins += 500;
    AdvanceFrames(20);
    PlayerData.Coins = before = 40;  // spent while it still counts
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

    PlayerData.Level = first;  // somebody else plays on this device now
    PlayerData.CurrentXP = 0;
    ReturnFromRun();
    AdvanceFrames(90);
    CHECK(Shown("Level") == Text(first));
    CHECK(LevelFill() == 0);
}

#include "engine/Input.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/menu/ButtonControl.h"
#include "game/menu/ScreenScroll.h"
#include "game/progression/NewTalentScreenControl.h"
#include "game/progression/TalentHightlighter.h"
#include "game/skills/TalentManager.h"
#include "game/skills/Talents.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;

namespace {
struct TalentPage : Menu {
    TalentPage() {
        PlayerData.Coins = 101;  // the first one costs 100
        Preferences::SetInt("WinOrLoseTimePlayed", 2);
        Tap("Navigation/Row/Talents");
        AdvanceFrames(40);
    }
    static SceneObject& Part(const std::string& path) {
        return *Scenes::Find("TalentsScreen")->FindChild("Body/" + path);
    }
    static void Upgrade() { Tap("TalentsScreen/Body/Upgrade"); }
    static bool IsRolling() { return TalentHightlighter::Instance->IsAnimationStarted; }
    static void FinishRoll() {
        for (int i = 0; i < 400 && IsRolling(); ++i) AdvanceFrame();
        REQUIRE_FALSE(IsRolling());
    }
    static bool HasCard() {
        return CoinAndDiamondScreen::Instance->object->FindChild("Screen")->IsActive();
    }
    static std::string Page() {
        return std::string(ScreenScroll::Instance->GetCurrentlyActiveScreen()->name);
    }
    std::vector<Json> Bought() const {
        std::vector<Json> all = Sent("DT_ADD_TALENT");
        for (Json& raised : Sent("DT_LEVEL_UP_TALENT")) all.push_back(raised);
        return all;
    }
};
}  // namespace

TEST_CASE_FIXTURE(TalentPage,
                  "The first talent is the secondary attack, and repeated taps buy it only once") {
    backend->isSlow = true;
    SceneObject& badge = *Scenes::Find("Navigation")->FindChild("Row/Talents/News/Badge");
    Upgrade();
    REQUIRE(IsRolling());
    Upgrade();
    Tap("Navigation/Row/World");
    AdvanceFrames(60);
    CHECK(Page() == "TalentsScreen");
    FinishRoll();
    AdvanceFrames(3);
    CHECK(HasCard());
    Scenes::FindFirst<ButtonControl>()->OnTalentLevelUpClick();  // before the backend's answer
    CHECK_FALSE(IsRolling());
    REQUIRE(Bought().size() == 1);
    CHECK(Bought()[0]["TALENT_DATA"].Write() ==
          Json({{"TALENT_ENUM", 10}, {"TALENT_ID", 13}}).Write());
    CHECK(badge.IsActiveSelf());
    backend->ReleaseReplies();
    AdvanceFrames(3);
    CHECK(TalentManager::OwnedLevels() == 1);
    CHECK(Part("Tiles/Grid/SecondaryAttackPower/Level").Get<Label>()->GetText() == "Lv.1");
    CHECK_FALSE(badge.IsActiveSelf());  // the next one needs a higher level
    CHECK_FALSE(Part("Upgrade").IsActive());
    CHECK(Part("Reach/Text").Get<Label>()->GetText() == "Reach level 2 to upgrade");
}

TEST_CASE_FIXTURE(TalentPage,
                  "Without a connection, no talent is shown that the player won't get") {
    bool isLostLater = false;
    SUBCASE("before the roulette") {}
    SUBCASE("while it runs") {
        isLostLater = true;
    }
    if (isLostLater) Upgrade();
    backend->SetAvailable(false);
    AdvanceFrames(3);
    if (!isLostLater) Upgrade();
    CHECK(IsRolling() == isLostLater);
    FinishRoll();
    AdvanceFrames(10);
    CHECK_FALSE(HasCard());
    CHECK(Bought().empty());
    backend->SetAvailable(true);
    AdvanceFrames(200);
    Upgrade();
    CHECK(IsRolling());
}

TEST_CASE_FIXTURE(TalentPage,
                  "Missing talents come first, then those that lag behind and can be upgraded") {
    auto own = [&](int talent, int level) {
        auto kind = Talents(talent);
        std::erase_if(PlayerData.AcquiredTalents,
                      [&](auto& old) { return old.TalentEnum == kind; });
        PlayerData.AcquiredTalents.push_back(
            {{}, TalentManager::ConvertEnumToTalent(kind)->ID, kind, level});
    };
    auto draw = [&] {
        Json unchanged{{"Coins", 1000},
                       {"AcquiredTalents", WriteField(PlayerData.AcquiredTalents)}};
        for (const char* event : {"DT_ADD_TALENT", "DT_LEVEL_UP_TALENT"})
            backend->answers[event] = {false, {}, {{"RESPONSE", unchanged}}};
        NewTalentScreenControl::Instance->AcquireTalent();
        FinishRoll();
        AdvanceFrames(3);
        return Bought().back()["TALENT_DATA"]["TALENT_ENUM"].Int();
    };
    for (int talent : {0, 1, 2, 3, 4, 5, 6, 10, 11}) own(talent, 1);
    std::set<int> useful;
    for (int i = 0; i < 12; ++i) useful.insert(draw());
    CHECK(useful == std::set{8, 9});
    for (int talent : {8, 9}) own(talent, 1);
    CHECK(draw() == 7);
    const int levels[] = {3, 3, 4, 6, 9, 9, 9, 1, 1, 9, 9, 9};  // Patience and Glory never grow
    for (int talent = 0; talent < 12; ++talent) own(talent, levels[talent]);
    std::set<int> drawn;
    for (int i = 0; i < 12; ++i) drawn.insert(draw());
    CHECK(drawn == std::set{0, 1, 2});
}

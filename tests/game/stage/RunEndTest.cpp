#include "engine/Input.h"
#include "engine/Preferences.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "game/CharacterInfoData.h"
#include "game/backend/ReplayChoice.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/PlayerParameters.h"
#include "game/items/ItemManager.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/ModificatorManager.h"
#include "game/stage/NewSkillsPanel.h"
#include "game/stage/NextLevel.h"
#include "game/stage/ReviveScreen.h"
#include "game/stage/RunReport.h"
#include "game/stage/VictoryScreen.h"
#include "tests/TestDisk.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/backend/TestSession.h"

using GamesparksData::PlayerData;

namespace {
// A player in the chapter's second room, who has just come from an event without level-ups.
class Run : public TestSession {
public:
    Run() {
        REQUIRE(ReachMenu());
        SceneControl::Instance->PrepareRun({.levels = {}, .poolTag = "", .levelUps = 3});
        ReachRoom(2);
    }
    bool ReachRoom(int room) {
        return PlayUntil([=] { return SceneControl::CurrentScene == room && !Stage().IsPaused(); });
    }
    template <class Condition>
    bool PlayUntil(Condition condition, int maxSeconds = 120) {
        for (int frame = 0; frame < maxSeconds * 60 && !condition(); ++frame)
            scriptedPlayer.AdvanceFrame();
        return condition();
    }
    static bool IsInMenu() { return Scenes::ActiveName() == "MenuScene"; }
    static GameControl& Stage() { return *GameControl::Instance; }
    static Player& Hero() { return *Player::Instance; }
    void KillHero() {
        Hero().Stats()->CurrentHP = 0;
        AdvanceFrames(3 * 60 + 40);
    }
    static void Tap(const char* button) {
        Input::PostTap(button);
        AdvanceFrames(10);
    }
    int CountSent(const std::string& event, const std::string& reason = "") const {
        return int(std::ranges::count_if(backend->exchanges, [&](const auto& exchange) {
            return exchange.event == event &&
                   exchange.attribute.Write().find(reason) != std::string::npos;
        }));
    }

    ScriptedPlayer scriptedPlayer;
};
constexpr const char* reviveButton = "ReviveScreen/Panel/Offers/Rune";
}  // namespace

TEST_CASE(
    "A downed player is still asked if the screen was just fading out from an earlier question") {
    Run run;
    run.Hero().Stats()->CurrentHP = 0;
    AdvanceFrames(120);
    ReviveScreen::Instance->Open();
    AdvanceFrames(90);
    ReviveScreen::Instance->Resume();  // starts to fade out
    AdvanceFrames(120);
    CHECK(ReviveScreen::IsShown());
    CHECK(run.Stage().IsPaused());
}

TEST_CASE(
    "The stage stays paused while a downed player is asked, even in a room that has just begun") {
    Run run;
    run.KillHero();
    REQUIRE(ReviveScreen::IsShown());
    run.Stage().GamePause = GamePause::NO;  // as at the end of the room's opening text
    AdvanceFrames(2);
    CHECK(run.Stage().IsPaused());
}

TEST_CASE(
    "After an extra life comes a revive for a rune, then defeat, and the next run starts fresh") {
    Run run;
    PlayerData.RemainingRevives = 2;
    run.KillHero();
    CHECK_FALSE(run.Hero().PlayerDied);
    CHECK_FALSE(ReviveScreen::IsShown());
    CHECK(run.Hero().Stats()->CurrentHP == run.Hero().Stats()->MaxHealth);
    run.Tap("GameHUD/PauseButton");
    AdvanceFrames(150);
    run.Tap("PauseScreen/Elements/Window/Buttons/GoOn");
    CHECK(run.Hero().InvincibilityStarActivated);  // a pause doesn't use up his protection
    AdvanceFrames(150);
    CHECK_FALSE(run.Hero().InvincibilityStarActivated);

    REQUIRE(PlayerData.ReviveRunes == 1);
    run.KillHero();
    CHECK(run.Stage().IsPaused());
    run.Tap(reviveButton);
    CHECK(PlayerData.ReviveRunes == 0);
    CHECK_FALSE(run.Hero().PlayerDied);
    CHECK_FALSE(run.Stage().IsPaused());
    REQUIRE(run.ReachRoom(3));
    AdvanceFrames(150);
    CHECK(run.Hero().Stats()->Level > 1);

    int coins = run.Stage().CoinsCollected, owned = PlayerData.Coins;
    CHECK(coins > 0);
    run.KillHero();
    REQUIRE(DeathScreen::Instance->IsInitialized);
    REQUIRE(run.PlayUntil(run.IsInMenu, 10));
    AdvanceFrames(5);
    CHECK(PlayerData.Coins == owned + coins);
    CHECK(PlayerData.CurrentXP > 0);
    CHECK(PlayerData.LevelProgress.at(0).Level == 1);  // the second room, counted from 0

    REQUIRE(run.ReachRoom(2));
    CHECK(PlayerData.RemainingRevives == 1);
    CHECK(run.Stage().CoinsCollected == 0);
}

TEST_CASE("Giving up, or letting the time run out, shows what the run has earned") {
    for (bool letsTimeRunOut : {false, true}) {
        Run run;
        run.KillHero();
        REQUIRE(ReviveScreen::IsShown());
        if (letsTimeRunOut) {
            AdvanceFrames(270);
            CHECK_FALSE(DeathScreen::Instance->IsInitialized);
            AdvanceFrames(40);
        } else {
            run.Tap("ReviveScreen/Panel/GiveUp");
        }
        CHECK(DeathScreen::Instance->IsInitialized);
        CHECK(run.CountSent("DT_PLAYER_UPDATE_END_GAME") == 1);
        run.Tap("DeathScreen/Tap");  // too early
        CHECK_FALSE(run.IsInMenu());
        AdvanceFrames(100);
        run.Tap("DeathScreen/Tap");
        CHECK_FALSE(Scenes::Find("GameHUD")->Get<CustomScreen>()->IsOpen());
        run.Tap("DeathScreen/Tap");
        AdvanceFrames(60);
        CHECK(run.IsInMenu());
        CHECK(run.CountSent("CREDIT_CURRENCY", "LEVEL_END") == 1);
    }
}

TEST_CASE("Even a run lost in its first fight earns something") {
    Run run;
    int coins = PlayerData.Coins, experience = PlayerData.CurrentXP;
    run.KillHero();
    run.Tap("ReviveScreen/Panel/GiveUp");
    REQUIRE(run.PlayUntil(run.IsInMenu, 10));
    run.Restart();
    REQUIRE(run.ReachMenu());
    CHECK(PlayerData.Coins >= coins);
    CHECK(PlayerData.CurrentXP > experience);
}

TEST_CASE("The result shows the hero that was played") {
    Run run;
    auto derov = std::make_shared<CharacterInfoData>();
    derov->MapCharacterSprite = TemplateNamed("DerovOnMap");
    GameSettings::SelectedCharacterInfo = derov;
    run.KillHero();
    run.Tap("ReviveScreen/Panel/GiveUp");
    SceneObject* view = Scenes::Find("FallenHeroView(Clone)");
    REQUIRE(view);
    CHECK(view->FindChild("DerovOnMap(Clone)"));
    CHECK_FALSE(view->FindChild("Hero"));
}

TEST_CASE("A hero downed on the way out of a room can be revived and go on, or the run ends") {
    Run run;
    REQUIRE(run.PlayUntil([] { return SceneControl::Instance->IsScreenDarkening(); }));
    int room = SceneControl::CurrentScene;
    run.KillHero();
    CHECK(SceneControl::CurrentScene == room);
    REQUIRE(ReviveScreen::IsShown());
    CHECK_FALSE(SceneControl::Instance->IsScreenDarkening());
    SUBCASE("is revived") {
        run.Tap(reviveButton);
        CHECK(run.ReachRoom(room + 1));
    }
    SUBCASE("gives up") {
        run.Tap("ReviveScreen/Panel/GiveUp");
        CHECK(DeathScreen::Instance->IsInitialized);
        CHECK(run.CountSent("DT_PLAYER_UPDATE_END_GAME") == 1);
        CHECK(run.PlayUntil(run.IsInMenu, 10));
    }
}

TEST_CASE("A fallen hero whom a portal has led away goes on, at whatever moment he gets up") {
    Run run;
    PlayerData.RemainingRevives = 9;
    for (int frames : {0, 1, 2, 3, 10}) {
        CAPTURE(frames);
        int room = SceneControl::CurrentScene;
        run.Hero().Stats()->CurrentHP = 0;
        AdvanceFrames(10);
        NextLevel::LoadNextLevel();
        while (SceneControl::Instance->IsScreenDarkening()) AdvanceFrame();
        AdvanceFrames(frames);
        run.Stage().HandleDeathAlone();  // he has an extra life
        CHECK(run.PlayUntil([=] { return SceneControl::CurrentScene == room + 1; }, 2));
    }
}

TEST_CASE("A hero who falls in the exit with a skill still to choose can be revived, or go home") {
    Run run;
    PlayerData.RemainingRevives = 0;
    SUBCASE("is revived") {
        PlayerData.RemainingRevives = 1;
    }
    SUBCASE("has no revive left") {}
    run.scriptedPlayer.choosesSkills = false;
    for (auto& [object, enemy] : run.Stage().EnemyDictionary) enemy->Stats()->CurrentHP = 0;
    REQUIRE(run.PlayUntil([] { return ExperienceLevelController::IsLevelUpPending(); }, 5));
    run.Hero().object->SetPosition(Scenes::FindFirst<NextLevel>()->object->Position());
    run.KillHero();
    CHECK(NewLevelUpScreenRegular::Instance->IsScreenActive);
    run.scriptedPlayer.choosesSkills = true;
    if (PlayerData.RemainingRevives == 0) {
        CHECK(run.PlayUntil(run.IsInMenu, 20));
        return;
    }
    REQUIRE(run.PlayUntil(ReviveScreen::IsShown, 5));
    AdvanceFrames(60);
    CHECK_FALSE(SceneControl::Instance->IsScreenDarkening());
    run.Tap(reviveButton);
    CHECK(run.ReachRoom(3));
}

TEST_CASE("A hero downed together with the last enemy is paid only after a revive") {
    Run run;
    float experience = run.Hero().XP;
    for (auto& [object, enemy] : run.Stage().EnemyDictionary) enemy->Stats()->CurrentHP = 0;
    run.KillHero();
    CHECK(run.Stage().IsStageFinished());
    REQUIRE(ReviveScreen::IsShown());
    CHECK(run.Hero().XP == experience);
    SUBCASE("is revived") {
        run.Tap(reviveButton);
        CHECK(run.Hero().XP > experience);
        CHECK(run.ReachRoom(3));
    }
    SUBCASE("gives up") {
        run.Tap("ReviveScreen/Panel/GiveUp");
        CHECK(run.PlayUntil(run.IsInMenu, 10));
    }
}

TEST_CASE("The countdown stops while a revive is being paid for, and errors bring the offer back") {
    Run run;
    run.KillHero();
    SUBCASE("slow") {
        run.backend->isSlow = true;
        run.Tap(reviveButton);
        AdvanceFrames(20 * 60);
        CHECK_FALSE(DeathScreen::Instance->IsInitialized);
        run.backend->isSlow = false;
        run.backend->ReleaseReplies();
        AdvanceFrames(3);
    }
    SUBCASE("one error") {
        run.backend->failsOnce = true;
        run.Tap(reviveButton);
        CHECK(run.Hero().PlayerDied);
        AdvanceFrames(90);
    }
    SUBCASE("nothing but errors") {
        run.backend->failsAlways = true;
        run.Tap(reviveButton);
        AdvanceFrames(9 * 60);
        CHECK(run.CountSent("DEBIT_CURRENCY", "REVIVE") == 4);
        run.backend->failsAlways = false;
        run.Tap(reviveButton);
    }
    SUBCASE("no connection, so nothing can be pressed") {
        run.backend->SetAvailable(false);
        AdvanceFrames(9 * 60);
        run.backend->SetAvailable(true);
        AdvanceFrames(3);
        run.Tap(reviveButton);
    }
    SUBCASE("no runes left") {
        PlayerData.ReviveRunes = 0;
        run.Tap(reviveButton);
        CHECK(run.CountSent("DEBIT_CURRENCY", "REVIVE") == 0);
        run.Tap("RuneShopScreenPopup/Panel/Close");
        PlayerData.ReviveRunes = 1;
        run.Tap(reviveButton);
    }
    CHECK_FALSE(run.Hero().PlayerDied);
    CHECK(PlayerData.ReviveRunes == 0);
}

TEST_CASE(
    "Nothing else can be chosen while a revive is being paid for, but only for a few seconds") {
    Run run;
    run.KillHero();
    run.backend->isSlow = true;
    run.Tap(reviveButton);
    for (const char* button : {reviveButton, "ReviveScreen/Panel/GiveUp"}) run.Tap(button);
    CHECK(run.CountSent("DEBIT_CURRENCY", "REVIVE") == 1);
    CHECK_FALSE(DeathScreen::Instance->IsInitialized);
    AdvanceFrames(5 * 60);
    run.Tap("ReviveScreen/Panel/GiveUp");
    CHECK(DeathScreen::Instance->IsInitialized);
    run.backend->isSlow = false;
    run.backend->ReleaseReplies();
    AdvanceFrames(5);
    CHECK(run.Hero().PlayerDied);
    CHECK(PlayerData.ReviveRunes == 1);  // too late, so it is refunded
    CHECK(run.PlayUntil(run.IsInMenu, 10));
}

TEST_CASE("A run's earnings are kept until the backend takes them, even if the game is closed") {
    Run run;
    run.ReachRoom(3);
    int coins = run.Stage().CoinsCollected, owned = PlayerData.Coins;
    PlayerData.RemainingRevives = 0;
    SUBCASE("accepted") {}
    SUBCASE("refused") {
        run.backend->failsOnce = true;
    }
    SUBCASE("replacing a damaged file") {
        WriteFile(DataFolder() + "/unsent-run.json", "damaged");
    }
    bool closesResult = true;
    SUBCASE("with a result that is never closed") {
        closesResult = false;
    }
    run.KillHero();
    AdvanceFrames(100);
    InternetConnectionCheck::HasInternet = false;
    if (closesResult) run.Tap("DeathScreen/Tap");
    CHECK(PlayerData.Coins == owned);
    GamesparksData::PlayerID = "a guest";
    RunReport::AddPendingCoins(1);
    run.Restart();
    REQUIRE(run.ReachMenu());
    AdvanceFrames(20);
    CHECK(PlayerData.Coins == owned + coins);
    CHECK(PlayerData.LevelProgress.at(0).Level == 1);
    CHECK(run.CountSent("CREDIT_CURRENCY", "LEVEL_END") == 1);
}

TEST_CASE("A run counts only once, even if the answer was lost and the next run has begun") {
    Run run;
    PlayerData.RemainingRevives = 0;
    run.backend->isSlow = true;
    run.KillHero();
    AdvanceFrames(100);
    run.Tap("DeathScreen/Tap");
    REQUIRE(run.PlayUntil(run.IsInMenu, 10));
    AdvanceFrames(30);
    run.backend->isSlow = false;
    run.backend->heldReplies.clear();
    REQUIRE(run.ReachRoom(2));
    run.Hero().Stats()->IsInvincible = true;  // so that this run doesn't end
    AdvanceFrames(10 * 60);
    run.Restart();
    REQUIRE(run.ReachMenu());
    AdvanceFrames(60);
    CHECK(PlayerData.PlaythroughData.at(0).PlayCount == 1);
}

TEST_CASE("Late replies about a run close no popup that the player has opened since") {
    Run run;
    PlayerData.RemainingRevives = 0;
    run.backend->isSlow = true;
    run.KillHero();
    AdvanceFrames(100);
    run.Tap("DeathScreen/Tap");
    REQUIRE(run.PlayUntil(run.IsInMenu, 10));
    AdvanceFrames(30);
    REQUIRE(run.CountSent("DT_PLAYER_UPDATE_END_GAME") == 2);  // the menu has sent it again
    run.backend->isSlow = false;
    auto replies = std::exchange(run.backend->heldReplies, {});
    replies.front()();
    AdvanceFrames(30);
    PopupManager::Instance->ShowPopup("EnergyPopup");
    for (size_t i = 1; i < replies.size(); ++i) replies[i]();
    AdvanceFrames(30);
    CHECK(PopupManager::Instance->CurrentlyActivePopup());
}

TEST_CASE("The next run has different rooms") {
    Run run;
    PlayerData.RemainingRevives = 0;
    auto room = [] { return GamesparksData::ChapterDataGS.at(2).Levels.at(3).LevelName; };
    CHECK(room() == "Jungle_Batteries");
    run.KillHero();
    AdvanceFrames(100);
    CHECK(room() == "Jungle_Ford");
}

TEST_CASE("A run's coins are paid exactly once, whatever happens while it ends") {
    Run run;
    run.ReachRoom(3);
    TestDisk disk(run.folder);
    int expectedCoins = PlayerData.Coins + run.Stage().CoinsCollected;
    PlayerData.RemainingRevives = 0;
    bool isKilled = false;
    int framesToClosing = 100;
    SUBCASE("a disk that is full when the result opens") {
        disk.isFull = true;
    }
    SUBCASE("a disk that is full when the result closes") {
        run.KillHero();
        AdvanceFrames(100);
        disk.isFull = true;
        framesToClosing = 0;
    }
    SUBCASE("an error") {
        run.KillHero();
        AdvanceFrames(100);
        run.backend->failsOnce = true;
    }
    SUBCASE("an error for the previous run, whose coins are still due") {
        run.backend->failsAlways = true;
        RunReport::AddPendingCoins(20);
        RunReport::CreditPendingCoins();
        AdvanceFrames(5);
        run.backend->failsAlways = false;
        expectedCoins += 20;
    }
    SUBCASE("the game is killed after sending the request") {
        isKilled = true;
    }
    SUBCASE("the game is killed after the backend has paid") {
        isKilled = run.backend->isSlow = true;
    }
    if (!DeathScreen::Instance->IsInitialized) run.KillHero();
    AdvanceFrames(framesToClosing);
    Input::PostTap("DeathScreen/Tap");
    AdvanceFrames(isKilled ? 3 : 30);
    if (!isKilled) {
        disk.isFull = false;
        REQUIRE(run.PlayUntil(run.IsInMenu, 5));
        AdvanceFrames(90);
        CHECK(PlayerData.Coins == expectedCoins);
    }
    run.Restart();
    REQUIRE(run.ReachMenu());
    AdvanceFrames(90);
    CHECK(PlayerData.Coins == expectedCoins);
}

TEST_CASE("Closing a result leads to the menu, even if the connection drops at that moment") {
    Run run;
    PlayerData.RemainingRevives = 0;
    run.KillHero();
    AdvanceFrames(100);
    run.Tap("DeathScreen/Tap");
    run.backend->SetAvailable(false);
    AdvanceFrames(120);
    run.backend->SetAvailable(true);
    CHECK(run.PlayUntil(run.IsInMenu, 3));
}

TEST_CASE("Choosing a skill in the very frame the connection returns doesn't block the game") {
    Run run;
    NewLevelUpScreenRegular::Open();
    AdvanceFrames(90);
    run.backend->SetAvailable(false);
    AdvanceFrames(60);
    run.backend->SetAvailable(true);
    Input::PostTap("LevelUpScreen/Cards/2");
    AdvanceFrames(60);
    CHECK_FALSE(NewLevelUpScreenRegular::Instance->IsScreenActive);
    CHECK_FALSE(run.Stage().IsPaused());
}

TEST_CASE("After a lost connection, the fight waits until the player resumes it") {
    Run run;
    run.backend->SetAvailable(false);
    REQUIRE(run.PlayUntil([] { return !InternetConnectionCheck::HasInternet; }, 10));
    AdvanceFrame();
    run.backend->SetAvailable(true);
    for (int frame = 0; frame < 5 * 60; ++frame) {
        REQUIRE(run.Stage().IsPaused());
        AdvanceFrame();
    }
    run.Tap("PauseScreen/Elements/Window/Buttons/GoOn");
    CHECK_FALSE(run.Stage().IsPaused());
}

TEST_CASE("Loot dropped by an enemy is in the inventory after the run") {
    Run run;  // the first run drops a gift
    REQUIRE(PlayerData.LootDrop.Items.size() == 1);
    std::string gift = PlayerData.LootDrop.Items[0].Item.LocalID;
    REQUIRE(run.ReachRoom(3));
    PlayerData.RemainingRevives = 0;
    run.KillHero();
    REQUIRE(run.PlayUntil(run.IsInMenu, 10));
    CHECK(std::ranges::count(PlayerData.Inventory, gift, &GamesparksData::InventoryItem::LocalID) ==
          1);
}

TEST_CASE("Everything picked up is reported to the backend") {
    Run run;
    for (int count : {2, 3}) {
        auto scroll = std::make_shared<ScrollItem>();
        scroll->ID = 901;
        scroll->count = count;
        ItemManager::playthroughPickedUpLoot.push_back(scroll);
        auto armor = std::make_shared<EquipableItem>();
        armor->ID = 610;
        armor->itemEquipmentType = ItemEquipmentType::CHEST;
        ItemManager::playthroughPickedUpLoot.push_back(armor);
    }
    PlayerData.RemainingRevives = 0;
    run.KillHero();
    auto report = std::ranges::find(run.backend->exchanges, "DT_PLAYER_UPDATE_END_GAME",
                                    &RecordingBackend::Exchange::event);
    REQUIRE(report != run.backend->exchanges.end());
    const Json& data = report->attribute["DATA"];
    CHECK(data["SCROLLS"].Text() == R"([{"ID":901,"Count":5,"ItemType":0}])");
    Json loot = Json::Parse(data["LOOT"].Text());
    REQUIRE(loot.Size() == 2);
    CHECK(loot.At(0)["ItemType"].Int() == 3);
    CHECK(loot.At(0)["LocalID"].Text().size() == 36);
    CHECK(loot.At(0)["LocalID"].Text() != loot.At(1)["LocalID"].Text());
}

TEST_CASE("Beating a chapter for the first time shows the newly unlocked skills") {
    Run run;
    for (bool isFirst : {true, false}) {
        SceneControl::CurrentScene = SceneControl::LevelCount() - 1;
        SceneControl::Instance->LoadScene();
        REQUIRE(run.PlayUntil([&] {
            if (!run.Stage().IsPaused()) run.Stage().KillAllEnemies();
            return VictoryScreen::IsOpen();
        }));
        AdvanceFrames(60 * 8);
        SceneObject* skills = Scenes::Find("NewSkills");
        CHECK((skills->Get<CanvasGroup>()->opacity == 1) == isFirst);
        if (isFirst)
            CHECK(skills->FindChild("Card/Grid/1/Name")->Get<Label>()->GetText() == "Bouncy Wall");
        for (bool isDown : {true, false, true, false}) {  // twice, out of impatience
            Input::PostTouch(0, {0.5f, 0.1f}, isDown);
            AdvanceFrames(2);
        }
        // The first time, the ship flies to the next chapter before the menu appears.
        auto isOver = [] { return !GameControl::Instance; };
        REQUIRE(run.PlayUntil(isOver, 3));
        CHECK(Scenes::ActiveName() == (isFirst ? "NewMapScene" : "MenuScene"));
        REQUIRE(run.PlayUntil(run.IsInMenu, 10));
        CHECK(run.CountSent("CREDIT_CURRENCY", "LEVEL_END") == (isFirst ? 1 : 2));
        CHECK(GameSettings::ChapterToPlayID == 3);
        CHECK(ReplayChoice::Read(3) == 3);  // stored for the next start
        GameSettings::ChapterToPlayID = 2;  // play it again
        ReplayChoice::Keep(2);
        REQUIRE(run.ReachRoom(2));
    }
}

TEST_CASE("The defeat screen names the chapter that was played, whichever is chosen next") {
    Run run;
    run.KillHero();
    run.Tap("ReviveScreen/Panel/GiveUp");
    AdvanceFrames(60);
    GameSettings::ChapterToPlayID = 3;
    AdvanceFrames(2);
    CHECK(Scenes::Find("DeathScreen")->FindChild("Words")->Get<Label>()->GetText() == "Chapter 1");
}

TEST_CASE("Winning an old chapter again, or another game mode, announces no new skills") {
    Run run;
    Create(TemplateNamed("VictoryCanvas"));
    struct {
        int newest, played;
        bool isChapter, areNew;
    } const cases[] = {{3, 3, true, true}, {3, 3, false, false}, {5, 3, true, false}};
    for (auto [newest, played, isChapter, areNew] : cases) {
        CAPTURE(newest);
        GameSettings::SaveProgressEnabled = isChapter;
        PlayerData.MapProgress.Chapter = newest;
        GameSettings::ChapterToPlayID = played;
        CHECK(bool(NewSkillsPanel::Unlocked()) == areNew);
    }
}

TEST_CASE("Beating the last chapter for the first time tells the player that the hero is home") {
    Run run;
    for (bool isFirst : {true, false}) {
        PlayerData.LevelProgress = {{5, isFirst ? 8 : 9}};
        GameSettings::ChapterToPlayID = 5;
        VictoryScreen* result =
            Create(TemplateNamed("VictoryCanvas"))->GetInChildren<VictoryScreen>();
        result->InitializeScreen();
        CHECK(result->MissionCompleteText->GetText() ==
              (isFirst ? "Home at last. Breakfast is ready!" : "Chapter 4"));
    }
}

TEST_CASE("A victory counts and pays once, even if the partner reports it as well") {
    Run run;
    ModificatorManager::Instance->ConvertEnumToModificator(Modificators::EnergyReward);
    auto* result = Create(TemplateNamed("VictoryCanvas"))->GetInChildren<VictoryScreen>();
    for (int call = 0; call < 2; ++call) result->InitializeScreen();
    AdvanceFrames(5);
    CHECK(run.CountSent("CREDIT_CURRENCY", "ENERGY REFUND") == 1);
    CHECK(Preferences::GetInt("WinOrLoseTimePlayed") == 1);
}

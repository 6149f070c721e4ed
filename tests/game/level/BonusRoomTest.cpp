#include "engine/Input.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/physics/Collider.h"
#include "game/combat/HealthUI.h"
#include "game/economy/pickups/BonusLevelCoinsBar.h"
#include "game/items/ItemManager.h"
#include "game/level/RewardCrates.h"
#include "game/level/SpareParts.h"
#include "game/level/TeleportPads.h"
#include "game/menu/MenuButton.h"
#include "game/services/ScreenControl.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/stage/BonusRooms.h"
#include "game/stage/CameraFollow.h"
#include "game/stage/Portals.h"
#include "tests/game/Room.h"
#include "tests/game/SignedInRoom.h"
#include "tests/game/multiplayer/Together.h"

template <class Condition>
static bool WaitUntil(Condition condition, float maxSeconds = 10) {
    for (int frame = 0; frame < int(maxSeconds * 60); ++frame) {
        if (condition()) return true;
        AdvanceFrame();
    }
    return false;
}

static bool IsPlaying(const char* scene) {
    const SceneObject& hero = *Player::Instance->object;
    return Scenes::ActiveName() == scene && !GameControl::Instance->IsPaused() &&
           hero.Position().y == 0 && hero.LocalScale() == Vector3::One();
}

TEST_CASE("A good portal leads to its room, and the run continues when the time there is up") {
    for (int level : {1, 2}) {  // from the last level, the portal leads back to it
        CAPTURE(level);
        SignedInRoom run({"Arena_Start", "Arena_Boss"});
        if (level == 2) {
            SceneControl::Instance->LoadScene();
            REQUIRE(WaitUntil([] { return IsPlaying("Arena_Boss"); }));
        }
        Scenes::FindFirst<HealthUI>()->SetNameAndColor("Robin", {});
        Scenes::FindFirst<MenuButton>()->OnGoodBonusLevelClick();
        CHECK(run.Stage().IsPaused());
        REQUIRE(WaitUntil([] { return Scenes::ActiveName() == "Arena_GoodBonus"; }));
        const Label& timer = *BonusLevelCoinsBar::Instance->TimerText;
        AdvanceFrames(90);
        CHECK(timer.GetText() == "Time: 20");  // does not start before the countdown has ended
        REQUIRE(WaitUntil([] { return IsPlaying("Arena_GoodBonus"); }));
        CHECK(SceneControl::CurrentScene == level);
        CHECK(Scenes::FindFirst<CameraFollow>()->IsEnabled());
        AdvanceFrames(70);
        CHECK(Scenes::FindFirst<HealthUI>()->IsEnabled);
        CHECK(Scenes::FindFirst<HealthUI>()->GetNameText()->GetText() == "Robin");
        CHECK(timer.GetText() == "Time: 18");
        run.Stage().GamePause = GamePause::YES;
        AdvanceFrames(120);
        CHECK(timer.GetText() == "Time: 18");
        run.Stage().GamePause = GamePause::NO;
        run.Hero().Stats()->Level = 100;  // so that there is no skill to choose
        run.Stage().KillAllEnemies();
        REQUIRE(WaitUntil([] { return IsPlaying("Arena_Boss"); }, 30));
        CHECK(SceneControl::CurrentScene == 2);
        CHECK(BonusLevelCoinsBar::Instance->BonusCanvasGroup->opacity == 0);
    }
}

TEST_CASE("A bonus room matches the run's world and its enemies, but has its own time of day") {
    struct Case {
        const char *room, *weather;
        BonusLevelType type;
        const char* expected;
        int enemies;
    };
    for (const Case& visit :
         {Case{"Arena_BadBonus", "SNOW_DUSKRAIN", BonusLevelType::Regular, "SNOW_NIGHT", 2},
          {"Arena_BadBonus", "JUNGLE", BonusLevelType::Epic, "JUNGLE_NIGHT", 4},
          {"Arena_GoodBonus", "CITY_NIGHT", BonusLevelType::Regular, "CITY", 0}}) {
        CAPTURE(visit.expected);
        GamesparksData::LevelData previousLevel;
        previousLevel.WeatherID = visit.weather;
        previousLevel.ScaleID = 3;
        auto record = BonusRoom::RecordOf(visit.room, previousLevel, visit.type);
        CHECK(record.WeatherID == visit.expected);
        CHECK(record.EnemyConfiguration == visit.enemies);
        CHECK(record.ScaleID == 3);
    }
}

TEST_CASE("Whatever a player is asked at a portal is asked on a clear screen") {
    SignedInRoom run({"Arena_Start", "Arena_Boss"});
    AdvanceFrames(60);
    const char* answer = nullptr;
    SUBCASE("a skill to choose, gained just before") {
        answer = "LevelUpScreen/Cards/1";
        ExperienceLevelController::Instance->AddExperience(100, false);
        AdvanceFrames(25);
    }
    SUBCASE("a revive, for a hero who has fallen into it") {
        answer = "ReviveScreen/Panel/Offers/Rune";
        GamesparksData::PlayerData.RemainingRevives = 1;
        run.Hero().Stats()->CurrentHP = 0;
        AdvanceFrames(120);
    }
    GoodPotral::Open(true, BonusLevelType::Regular);
    REQUIRE(WaitUntil([] { return ScreenControl::Instance->HasOpenQuestion(); }));
    AdvanceFrames(90);
    CHECK_FALSE(SceneControl::Instance->IsScreenDarkening());
    Input::PostTap(answer);
    CHECK(WaitUntil([] { return IsPlaying("Arena_GoodBonus"); }));
}

TEST_CASE("Two players visit a bonus room together") {
    Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety"}, 45};
    plan.isPlayed = true;
    plan.turn = [](Together::Turn& turn) {
        if (turn.frame == 240) GoodPotral::Open(true, BonusLevelType::Regular);
    };
    Together run(plan);
    for (int player : {0, 1})
        CHECK(run.HistoryOf(player).starts_with("Jungle_Clearing Arena_GoodBonus Jungle_Stones "));
}

TEST_CASE(
    "The way back into the run opens a while after the last enemy of a bad bonus room has died") {
    SignedInRoom run({"Arena_Start", "Arena_Boss"});
    run.Hero().Stats()->Level = 100;
    SceneObject* trap = Scenes::NewObject("Trap");
    trap->Add<BadPortal>();
    trap->Add<SphereCollider>()->isTrigger = true;
    trap->SetPosition(run.Hero().object->Position());
    REQUIRE(WaitUntil([] { return IsPlaying("Arena_BadBonus"); }));
    CHECK(Scenes::FindFirst<CrateForEpicBadBonus>() != nullptr);
    auto* back = Scenes::FindFirst<PortalBack>();
    run.Hero().InvincibilityStarActivated = true;
    auto waitAtPortal = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            if (!run.Stage().IsPaused()) run.Hero().object->SetPosition(back->object->Position());
            AdvanceFrame();
        }
    };
    waitAtPortal(200);
    CHECK_FALSE(run.Stage().IsPaused());
    CHECK_FALSE(
        Scenes::Find("GameHUD")->FindChild("Progress/Room")->IsActive());  // has no room number
    for (auto& [object, enemy] : run.Stage().EnemyDictionary) enemy->Stats()->CurrentHP = 0;
    waitAtPortal(140);
    CHECK_FALSE(run.Stage().IsPaused());
    run.Stage().GamePause = GamePause::YES;  // as if a skill is being chosen just then
    waitAtPortal(30);
    run.Stage().GamePause = GamePause::NO;
    waitAtPortal(3);
    CHECK(run.Stage().IsPaused());
    run.Stage().CoinsCollected = 30;
    REQUIRE(WaitUntil([] { return IsPlaying("Arena_Boss"); }));
    CHECK(SceneControl::CurrentScene == 2);
    CHECK(run.Stage().CoinsCollected == 30);
    CHECK(ItemManager::playthroughPickedUpLoot.size() == 1);  // from the crate
}

TEST_CASE_FIXTURE(Room,
                  "Each step onto a teleport pad sends the hero to the next pad in the circle") {
    SceneObject* group = Scenes::NewObject("Pads");
    auto* pads = group->Add<EventPortal>();
    Vector3 positions[] = {{2.5f, 0, 0.5f}, {8.5f, 0, 0.5f}, {5.5f, 0, 5.5f}};
    for (Vector3 position : positions) Create(TemplateNamed("TeleportPad"), position, {}, group);
    AdvanceFrames(2);
    auto isAt = [&](int pad) { return Distance(Hero().object->Position(), positions[pad]) < 0.3f; };
    Hero().object->SetPosition(positions[2]);
    AdvanceFrames(3);
    CHECK(isAt(0));
    Run(2);
    CHECK(isAt(0));  // he stays until he steps onto one again
    for (int pad : {1, 2, 0}) {
        Hero().object->SetPosition({5.5f, 0, -5});
        AdvanceFrames(3);
        Hero().object->SetPosition(positions[(pad + 2) % 3]);
        AdvanceFrames(3);
        CHECK(isAt(pad));
        CHECK(pads->GetPortalIndex() == pad);
        Hero().object->SetPosition({5.5f, 0, -5});
        AdvanceFrames(3);
        Hero().object->SetPosition(positions[pad]);  // too soon
        AdvanceFrames(3);
        CHECK(isAt(pad));
        Run(1.1f);
    }
}

// The boss hunt, from its button on the home page to the prize.
#include "game/modes/BossHuntControl.h"

#include "engine/canvas/Label.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/PlayerParameters.h"
#include "game/items/LootDisplay.h"
#include "game/modes/BossHuntInitializer.h"
#include "game/modes/BossHuntUnlock.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/RoomTrial.h"
#include "game/stage/VictoryScreen.h"
#include "tests/game/modes/RunFromMenu.h"

using GamesparksData::PlayerData;

namespace {
class Hunter : public RunFromMenu {
public:
    Hunter() { BeatJungle(); }
    static void BeatJungle() {
        PlayerData.LevelProgress.push_back({.ChapterIndex = 102, .Level = 16});
        AdvanceFrames(2);
    }
    static void Start() {
        Tap("WorldScreen/Right/Hunt");
        while (!Boss()) AdvanceFrame();
    }
    static EnemyBehavior* Boss() {
        GameControl* stage = GameControl::Instance.Get();
        return stage && !stage->EnemyDictionary.IsEmpty()
                   ? stage->EnemyDictionary.begin()->second.Get()
                   : nullptr;
    }
};
}  // namespace

TEST_CASE_FIXTURE(Hunter,
                  "A hunted boss waits until a skill is chosen, and leaves a prize when beaten") {
    size_t owned = PlayerData.Inventory.size();
    PlayerData.AcquiredTalents = {{{}, 9, Talents::Glory, 3}};  // one more skill
    Start();
    CHECK(Boss()->Stats()->MaxHealth == BossHuntControl::CalculateAverageEnemyHP());
    Vector3 position = Boss()->object->Position();
    AdvanceFrames(5 * 60);  // the camera has arrived, and the skills are on offer
    CHECK(Boss()->object->Position() == position);
    CHECK(Boss()->Stats()->CurrentHP == Boss()->Stats()->MaxHealth);
    Tap("MultipleSkillsScreen/Cards/1");
    CHECK(Until([&] { return Boss()->object->Position() != position; }, 10));
    scriptedPlayer.standsStill = true;
    CHECK(Until([] { return Boss()->Stats()->CurrentHP < Boss()->Stats()->MaxHealth; }, 10));
    GameControl::Instance->InitializeLevelParameters();  // as when another enemy joins the fight
    CHECK(Boss()->object->tag == "Enemy");
    Boss()->Stats()->CurrentHP = 0;
    REQUIRE(Until([] { return GameControl::Instance->EnemyDictionary.IsEmpty(); }, 20));
    SUBCASE("the hero survives") {
        CHECK_FALSE(Until(VictoryScreen::IsOpen, 8));
        CHECK(Until(VictoryScreen::IsOpen, 1));
    }
    SUBCASE("the hero falls with the boss and is revived") {
        GameControl::Instance->DoOnDeath();
        PlayerData.RemainingRevives = 2;
    }
    SUBCASE("the hero falls during his victory celebration") {
        AdvanceFrames(7 * 60);
        GameControl::Instance->DoOnDeath();
        PlayerData.RemainingRevives = 2;
    }
    REQUIRE(Until(VictoryScreen::IsOpen, 20));
    CHECK_FALSE(Player::Instance->PlayerDied);
    auto shown = VictoryScreen::Instance->object->GetAllInChildren<LootUI>();  // coins and prize
    REQUIRE(shown.size() == 2);
    CHECK(shown.back()->valueText->GetText() == "x1");
    REQUIRE(Until(IsInMenu));
    AdvanceFrames(60);
    CHECK(PlayerData.Inventory.size() == owned + 1);
    CHECK(Sent("GENERATE_COMMON_CRATE_ITEM").size() == 1);
}

TEST_CASE_FIXTURE(Hunter, "A prize that arrives late isn't lost, and a lost hunt pays none") {
    size_t owned = PlayerData.Inventory.size();
    bool isWon = false;
    SUBCASE("won") {
        isWon = true;
    }
    SUBCASE("lost") {}
    backend->isSlow = true;
    Tap("WorldScreen/Right/Hunt");
    AdvanceFrames(60);
    backend->ReleaseReplies();
    while (!Boss()) AdvanceFrame();
    REQUIRE(Until([] { return Boss()->object->tag == "Enemy"; }, 20));
    if (isWon) {
        Boss()->Stats()->CurrentHP = 0;
        AdvanceFrames(5 * 60);
    }
    backend->isSlow = false;
    backend->ReleaseReplies();
    if (!isWon) {
        PlayerData.RemainingRevives = 0;
        Player::Instance->Stats()->CurrentHP = 0;
    }
    REQUIRE(Until(IsInMenu));
    AdvanceFrames(60);
    CHECK(PlayerData.Inventory.size() == owned + isWon);
}

TEST_CASE_FIXTURE(Hunter, "A hero who fell with the boss has the prize as soon as he is revived") {
    size_t owned = PlayerData.Inventory.size();
    Start();
    REQUIRE(Until([] { return Boss()->object->tag == "Enemy"; }, 20));
    Boss()->Stats()->CurrentHP = Player::Instance->Stats()->CurrentHP = 0;
    PlayerData.RemainingRevives = 2;
    REQUIRE(Until(Player::IsDown, 1));
    REQUIRE(Until(Player::IsUp, 5));
    AdvanceFrames(2);
    Restart();  // the game is closed before he has finished celebrating
    GoHome();
    CHECK(PlayerData.Inventory.size() == owned + 1);
}

TEST_CASE_FIXTURE(Hunter,
                  "Each day has one free hunt and one for energy, each in a different room") {
    auto buttonText = [] {
        SceneObject* button = Scenes::Find("WorldScreen")->FindChild("Right/Hunt");
        std::string shown;
        for (const char* child : {"Free", "Price", "Wait"})
            if (button->FindChild(child)->IsActive())
                shown += button->FindChild(child)->FindChild("Text")->Get<Label>()->GetText();
        return shown;
    };
    CHECK(buttonText() == "Free");
    for (const char* room : {"BossHunt", "BossHunt_Spikes"}) {
        PlayerData.Energy = 20;
        Start();
        CHECK(Scenes::ActiveName() == room);
        CHECK(GameSettings::CurrentEventID == 6);
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(60);
        if (room == std::string("BossHunt")) CHECK(buttonText() == "x10");
    }
    CHECK(buttonText() == "22H 0M");
    Tap("WorldScreen/Right/Hunt");
    AdvanceFrames(60);
    CHECK(IsInMenu());
    GamesparksData::ServerTime = now + 22 * Hour;  // midnight where the player is ...
    AdvanceFrames(5);
    CHECK(buttonText() == "Free");
    CHECK(PlayerData.BossHuntData.PlayCount == 2);
    now += 22 * Hour;  // ... and a moment later for the backend
    AdvanceFrames(6 * 60);
    CHECK(PlayerData.BossHuntData.PlayCount == 0);
}

TEST_CASE_FIXTURE(Hunter, "Hunted bosses deal more damage the further the player has progressed") {
    int damage = 0;
    for (int chapter : {3, 4, 5}) {
        PlayerData.MapProgress.Chapter = chapter;
        BossHuntInitializer::PrepareRun(GamesparksData::EventParametersGS.at(6));
        CHECK(SceneControl::EnemyBaseDamage > damage);
        damage = SceneControl::EnemyBaseDamage;
    }
}

TEST_CASE_FIXTURE(Menu, "Beating the first chapter unlocks the hunt, and its button flashes once") {
    auto isCovered = [] {
        return Scenes::Find("WorldScreen")->FindChild("Right/Hunt/Cover")->IsActive();
    };
    auto isFlashing = [] {
        return Scenes::Find("WorldScreen")->FindChild("Right/Hunt/Flash")->IsActive();
    };
    PlayerData.LevelProgress = {{.ChapterIndex = 102, .Level = 15}};
    AdvanceFrames(2);
    CHECK(isCovered());
    Tap("WorldScreen/Right/Hunt");
    AdvanceFrames(40);
    CHECK(Sent("PLAY_BOSS_HUNT").empty());
    PlayerData.LevelProgress[0].Level = 16;
    AdvanceFrames(2);
    CHECK_FALSE(isCovered());
    CHECK(isFlashing());
    SceneControl::Instance->LoadMenuScene();
    AdvanceFrames(60);
    CHECK_FALSE(isCovered());
    CHECK_FALSE(isFlashing());
}

TEST_CASE("Without a connection a hunted boss keeps his own health") {
    StartOver();
    RoomTrial::Start("BossHunt");
    AdvanceFrames(5);
    REQUIRE(Hunter::Boss());
    CHECK(Hunter::Boss()->Stats()->MaxHealth > 0);
    CHECK(Hunter::Boss()->object->tag == "Enemy");  // in a room trial the fight starts at once
    StartOver();
}

// The plane mode: controls, damage and enemies, and a whole run from the menu and back.
#include <doctest/doctest.h>

#include "engine/rendering/Camera.h"
#include "game/combat/DamageControl.h"
#include "game/combat/InstantDamage.h"
#include "game/modes/plane/Background.h"
#include "game/modes/plane/PlaneEnemies.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/VictoryScreen.h"
#include "tests/game/Room.h"
#include "tests/game/modes/PlanePlayer.h"
#include "tests/game/modes/RunFromMenu.h"

using GamesparksData::PlayerData;

namespace {
struct Flight : Room {
    Flight() : Room("Flight_River", 0) {
        REQUIRE(RunUntil([&] { return !Stage().IsPaused(); }) < 5);
    }
    static GameControlQuarnWing& Stage() { return *GameControlQuarnWing::MyInstance; }
    Vector3 PlanePosition() const { return Hero().object->Position(); }
    static void Touch(int finger, Vector2 position, bool isDown = true) {
        Input::PostTouch(finger, position, isDown);
        AdvanceFrame();
    }
};
}  // namespace

TEST_CASE_FIXTURE(Flight,
                  "The plane follows the finger's movement, and never jumps to its position") {
    Vector3 start = PlanePosition();
    auto screenPoint = [&] {
        return Camera::Main()->ToViewport({PlanePosition().x, start.y, PlanePosition().z});
    };
    Vector3 before = screenPoint();
    Touch(0, {0.2f, 0.2f});
    CHECK(PlanePosition().Flat() == start.Flat());
    Touch(0, {0.3f, 0.25f});
    CHECK(screenPoint().x - before.x == doctest::Approx(0.1f).epsilon(0.02));
    CHECK(screenPoint().y - before.y == doctest::Approx(0.05f).epsilon(0.02));
    Vector3 there = PlanePosition();
    auto hasStayed = [&] { return Distance(PlanePosition().Flat(), there.Flat()) < 0.01f; };

    const SceneObject& land = *Stage().BackgroundMovingWing->object;
    Pause(true, true);
    AdvanceFrame();
    Vector3 landBefore = land.Position();
    Touch(0, {0.8f, 0.6f});
    CHECK(land.Position() == landBefore);
    Pause(false);
    Touch(0, {0.7f, 0.5f});
    CHECK(hasStayed());
    Touch(1, {0.2f, 0.2f});
    Touch(0, {0.7f, 0.5f}, false);
    AdvanceFrame();
    CHECK(hasStayed());
    Touch(1, {0.2f, 0.2f}, false);

    Touch(0, {0.1f, 0.1f});
    Touch(0, {0.9f, 0.9f});
    CHECK(PlanePosition().Flat() == Vector3{10, 0, -21});
    Touch(0, {0.85f, 0.9f});  // it turns back at once
    CHECK(PlanePosition().x < 10);
}

TEST_CASE_FIXTURE(Flight,
                  "Simultaneous collisions hurt the plane only once, but every shot counts") {
    auto hit = [&](std::shared_ptr<Damage> damage, bool isShot) {
        Hero().OnTakeDamage(std::move(damage), nullptr, isShot);
    };
    Stage().KillAllEnemies();
    int health = HeroHealth();
    hit(std::make_shared<CollisionDamage>(10), false);
    hit(std::make_shared<CollisionDamage>(10), false);
    AdvanceFrames(2);
    CHECK(HeroHealth() == health - 10);
    hit(std::make_shared<RangedDamage>(10, nullptr), true);
    AdvanceFrames(2);
    CHECK(HeroHealth() == health - 20);
    Stage().KillAllEnemies();
    Run(1);
    health = HeroHealth();
    hit(std::make_shared<CollisionDamage>(10), false);
    AdvanceFrames(2);
    CHECK(HeroHealth() == health - 10);
}

TEST_CASE_FIXTURE(Flight, "Ground enemies fight and count only where they can be shot") {
    Hero().InvincibilityStarActivated = true;
    Stage().KillAllEnemies();
    float farLine = Stage().UpLineTransform->Position().z;
    auto* hunter = Put<HunterQuarnWing>("HunterQuarnWing", {3.5f, 0, farLine + 1});
    Stage().AttachToLand(*hunter->object);
    Stage().InitializeLevelParameters();  // as when a wave comes
    CHECK_FALSE(Stage().EnemyDictionary.Has(hunter->object));
    Ref<SceneObject> object = hunter->object;
    REQUIRE(RunUntil([&] { return Stage().EnemyDictionary.Has(object.Get()); }, 2) < 1);
    CHECK(Stage().NumberOfVisibleEnemies == int(Stage().EnemyDictionary.Size()));
    CHECK(RunUntil([&] { return !object; }, 10) < 7);
    for (auto& [enemy, behavior] : Stage().EnemyDictionary) CHECK(enemy);
    CHECK(Stage().NumberOfEnemies == int(Stage().EnemyDictionary.Size()));
}

TEST_CASE_FIXTURE(Flight,
                  "Shots hit ground enemies only where they fight, and flying ones everywhere") {
    auto isHit = [&](const char* kind) {
        Stage().KillAllEnemies();
        Vector3 position{5.5f, 0, Stage().UpLineTransform->Position().z - 1};
        auto* enemy = Put(kind, position, false);
        Stage().EnemyDictionary[enemy->object] = enemy;
        Hero().object->SetPosition({5.5f, 1, position.z - 4});
        int health = enemy->Stats()->CurrentHP;
        Run(0.6f);
        return enemy->Stats()->CurrentHP < health;
    };
    CHECK(isHit("BuzzQuarnWing"));
    CHECK_FALSE(isHit("HunterQuarnWing"));
}

TEST_CASE_FIXTURE(Flight,
                  "Beating the boss wins the flight at once, unless the hero has fallen first") {
    bool hasFallen = false;
    SUBCASE("the plane is flying") {}
    SUBCASE("it has been shot down") {
        hasFallen = true;
    }
    Put("HunterQuarnWing", {3.5f, 0, Stage().UpLineTransform->Position().z - 4});
    auto* boss = Put("BuzzBossQuarnWing", {5.5f, 0, Stage().UpLineTransform->Position().z});
    Stage().NumberOfWaves = 0;
    if (hasFallen) Hero().Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    boss->object->Destroy();
    AdvanceFrame();
    int health = HeroHealth();
    Hero().OnTakeDamage(std::make_shared<RangedDamage>(10, nullptr), nullptr, true);
    Run(0.5f);
    CHECK(Stage().FinishFlight != hasFallen);
    CHECK(HeroHealth() == health);
}

namespace {
class Challenge : public RunFromMenu {
public:
    static void Enter(size_t day) {
        EnterChallenge(7, day, GameControlQuarnWing::IsFlying);
        AdvanceFrames(2);
        CHECK(Player::Instance->Stats()->CurrentHP == Player::Instance->Stats()->MaxHealth);
        CHECK(GameControlQuarnWing::MyInstance->EnemyDictionary.Size() <= 2);  // on the land ahead
    }
};
}  // namespace

TEST_CASE_FIXTURE(Challenge, "Beating the boss pays once; leaving or falling pays nothing") {
    size_t day = EachDay();
    int gems = PlayerData.Diamonds;
    PlayerData.ReviveRunes = 5;
    Enter(day);
    Until([] { return GameControlQuarnWing::MyInstance->NumberOfMainEnemies > 0; });
    AdvanceFrames(30);
    for (const char* button :
         {"GameHUD/PauseButton", "PauseScreen/Elements/Window/Buttons/HomeButton",
          "HomeScreenPopup/Window/Leave"}) {
        Tap(button);
        AdvanceFrames(20);
    }
    CHECK(Scenes::ActiveName() == "MenuScene");
    GoHome();

    Enter(day);
    scriptedPlayer.play = [] { return Vector3{}; };
    REQUIRE(Until([] { return DeathScreen::Instance->IsInitialized; }));
    GoHome();
    CHECK(PlayerData.Diamonds == gems);

    Enter(day);
    bool isBossAlone = true;
    scriptedPlayer.reaction = 15;
    scriptedPlayer.play = [&, pilot = std::make_shared<PlanePlayer>(15)] {
        for (EnemyBehavior* boss : Scenes::FindAll<BuzzBossQuarnWing>())
            if (!boss->HasStarted())
                isBossAlone &= GameControlQuarnWing::MyInstance->NumberOfMainEnemies <= 1;
        return pilot->Fly();
    };
    REQUIRE(Until(VictoryScreen::IsOpen));
    CHECK(isBossAlone);
    GoHome();
    CHECK(PlayerData.Diamonds == gems + 5);
    CHECK(Sent("DAILY_CHALLENGE_WON").size() == 1);
}

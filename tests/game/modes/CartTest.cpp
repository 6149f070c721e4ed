// The cart escort: its rules, and a whole run from the menu and back.
#include <doctest/doctest.h>

#include "game/combat/InstantDamage.h"
#include "game/modes/cart/CartDefenceGameControl.h"
#include "game/modes/cart/CartDefenceObstacle.h"
#include "game/modes/cart/WaveControlCartDefence.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/progression/ChallengesPopup.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/VictoryScreen.h"
#include "tests/game/Room.h"
#include "tests/game/modes/CartPlayer.h"
#include "tests/game/modes/RunFromMenu.h"
#include "tests/game/multiplayer/CoopRuns.h"

using GamesparksData::PlayerData;

namespace {
// The hero neither fights nor is hurt.
struct CartRoom : Room {
    CartRoom() : Room("Cart_Pass", 0) { Hero().PlayerDied = true; }
    static Cart& TheCart() { return *Cart::Instance; }
    static WaveControlCartDefence& Waves() { return *WaveControlCartDefence::Instance; }
    static Vector3 CartPosition() { return TheCart().object->Position(); }
    void MoveHero(Vector3 position) { Hero().object->SetPosition(position); }
    float DistanceMovedIn(float seconds) const {
        Vector3 before = CartPosition();
        Run(seconds);
        return Distance(CartPosition(), before);
    }
    void KillAll() {
        for (auto& [object, enemy] : Stage().EnemyDictionary)
            if (object) enemy->Stats()->CurrentHP = 0;
        AdvanceFrames(2);
    }
    void Hit(int damage) {
        TheCart().OnTakeDamage(std::make_shared<CollisionDamage>(damage), nullptr, false);
        Run(0.6f);
    }
    // Keeps the hero beside the cart, and the cart unharmed, until the condition holds.
    template <class Condition>
    float Follow(Condition condition, float seconds = 20) {
        return RunUntil(
            [&] {
                MoveHero(CartPosition() + Vector3{1, 0, 1});
                TheCart().Stats()->CurrentHP = TheCart().Stats()->MaxHealth;
                return condition();
            },
            seconds);
    }
    static std::vector<CartDefenceObstacle*> Barricades() {
        return Scenes::FindAll<CartDefenceObstacle>();
    }
};
}  // namespace

TEST_CASE_FIXTURE(CartRoom,
                  "The cart rolls only while a player is near and the game isn't paused") {
    MoveHero(CartPosition());
    CHECK(DistanceMovedIn(1) > 0.8f);
    Pause(true);
    CHECK(DistanceMovedIn(1) == 0);
    Pause(false);
    MoveHero({9.5f, 0, 0});
    CHECK(DistanceMovedIn(1) < 0.05f);
    auto* partner = Scenes::NewObject("Partner")->Add<PlayerObservable>();
    auto& players = ResourcesManager::Instance->AllPlayers;
    for (bool isFirst : {true, false}) {
        std::erase(players, partner);
        players.insert(isFirst ? players.begin() : players.end(), partner);
        partner->object->SetPosition(CartPosition());
        CHECK(DistanceMovedIn(0.5f) > 0.4f);
    }
}

TEST_CASE_FIXTURE(CartRoom, "Running ahead of the cart calls one barricade, which stops it") {
    MoveHero({5.5f, 0, 8});
    Run(8);
    REQUIRE(Barricades().size() == 1);
    CartDefenceObstacle& barricade = *Barricades().front();
    CHECK(Follow([] { return TheCart().IsDrilling(); }) < 10);
    int health = barricade.Stats()->CurrentHP;
    CHECK(DistanceMovedIn(2.2f) < 0.05f);
    CHECK(barricade.Stats()->CurrentHP == health - 2 * 140);

    // Breaking the barricade cancels the rest of its waves, and the cart races to the next one.
    int waves = Waves().CurrentWaveIndex;
    KillAll();
    CHECK(TheCart().IsRacing());
    CHECK(DistanceMovedIn(1) > 2.5f);
    CHECK(Waves().CurrentWaveIndex == waves);
    CHECK(Follow([] { return TheCart().IsDrilling(); }) < 20);
    CHECK(Barricades().size() == 1);
    CHECK(CartPosition().z < 0.5f);
}

TEST_CASE_FIXTURE(CartRoom,
                  "The next wave comes soon after the last one is beaten, and only once") {
    REQUIRE(RunUntil([] { return Waves().CurrentWaveIndex == 1; }) < 3);
    Run(0.5f);
    KillAll();
    for (int segment = 2; segment <= 4; ++segment) Waves().SetNextSegmentWaves();
    Waves().StartRoutine(Waves().SpawnNextWave(0));
    REQUIRE(RunUntil([] { return Waves().CurrentWaveIndex == 1; }) < 2);
    Run(0.5f);
    KillAll();
    auto hasEnemies = [&] { return !Stage().EnemyDictionary.IsEmpty(); };
    CHECK(RunUntil(hasEnemies) == doctest::Approx(3 + 1.4f).epsilon(0.05));
    Run(0.5f);
    KillAll();
    CHECK(RunUntil(hasEnemies, 15) > 15);
}

TEST_CASE_FIXTURE(CartRoom, "No wave comes during a pause or after its barricade is broken") {
    TheCart().Stats()->IsInvincible = true;
    auto hasNextWaveCome = [] { return Waves().CurrentWaveIndex > 1; };
    REQUIRE(RunUntil([] { return Waves().CurrentWaveIndex == 1; }) < 3);
    MoveHero({10, 0, -9});
    auto wait = [&](float seconds, float inPause) {
        Run(seconds);
        Pause(true);
        Run(inPause);
        CHECK_FALSE(hasNextWaveCome());
        Pause(false);
    };
    wait(0.5f, 10);
    wait(5.8f, 3);  // the next wave has already been announced
    REQUIRE(Barricades().size() == 1);
    Barricades().front()->Stats()->CurrentHP = 0;
    CHECK(RunUntil(hasNextWaveCome, 15) > 15);
}

TEST_CASE_FIXTURE(CartRoom,
                  "An enemy touching the cart keeps hurting it, as often as it would the hero") {
    Waves().StopAllRoutines();  // no enemies
    MoveHero({9.5f, 0, 0});
    PlayerParameters& stats = *TheCart().Stats();
    int fullHealth = stats.CurrentHP;
    Put("Beety", CartPosition(), false);
    Run(0.5f);
    int hit = fullHealth - stats.CurrentHP;
    CHECK(hit > 0);
    Run(2);
    CHECK(fullHealth - stats.CurrentHP == 4 * hit);  // every 0.8 s
}

TEST_CASE_FIXTURE(CartRoom,
                  "Simultaneous hits hurt the cart once; while racing, it hurts enemies instead") {
    Waves().StopAllRoutines();  // no enemies
    MoveHero(CartPosition() + Vector3{0, 0, -1});
    PlayerParameters& stats = *TheCart().Stats();
    int fullHealth = stats.CurrentHP;
    for (int i = 0; i < 5; ++i)
        TheCart().OnTakeDamage(std::make_shared<CollisionDamage>(50), nullptr, false);
    Run(0.6f);
    CHECK(stats.CurrentHP == fullHealth - 50);
    EnemyBehavior* enemy = Put("Dozer", CartPosition() + TheCart().object->Forward() * 2, false);
    int health = enemy->Stats()->MaxHealth;
    TheCart().Race();
    Hit(50);
    CHECK(stats.CurrentHP == fullHealth - 50);
    CHECK(enemy->Stats()->CurrentHP < health);
}

TEST_CASE_FIXTURE(CartRoom, "Picking up a lost crystal heals the cart and damages nearby enemies") {
    Waves().StopAllRoutines();  // no enemies
    MoveHero({9.5f, 0, 0});
    int fullHealth = TheCart().Stats()->CurrentHP;
    auto lost = [] { return Scenes::FindAll<LostCrystal>(); };
    Hit(fullHealth / 18);
    REQUIRE(lost().size() == 1);
    Pause(true);
    Run(15);
    Pause(false);
    lost().front()->object->SetPosition(CartPosition());
    Run(1);
    CHECK(lost().size() == 1);  // the cart doesn't pick it up by itself
    TheCart().Stats()->CurrentHP = fullHealth - 1;
    MoveHero(lost().front()->object->Position());
    EnemyBehavior* enemy = Put("Dozer", CartPosition() + Vector3{0, 0, 3}, false);
    Stage().InitializeLevelParameters();
    int health = enemy->Stats()->CurrentHP;
    Run(1);
    CHECK(lost().empty());
    CHECK(TheCart().Stats()->CurrentHP == fullHealth);
    CHECK(enemy->Stats()->CurrentHP < health);

    MoveHero({9.5f, 0, 8});
    Hit(fullHealth / 18);
    Run(10);
    CHECK(lost().empty());
    CHECK(TheCart().Stats()->CurrentHP < fullHealth);
}

TEST_CASE_FIXTURE(CartRoom,
                  "Continuing alone drops no crystals for hits that the cart took before") {
    Waves().StopAllRoutines();
    GameSettings::GameState = GameState::Multiplayer;
    TheCart().Stats()->CurrentHP /= 2;
    AdvanceFrames(2);
    GameSettings::GameState = GameState::SinglePlayer;
    AdvanceFrames(2);
    CHECK(Scenes::FindAll<LostCrystal>().empty());
}

TEST_CASE_FIXTURE(CartRoom,
                  "Better equipment makes nothing easier: the cart and enemies scale with it") {
    PlayerParameters& hero = *Hero().Stats();
    for (int strength : {1, 3}) {
        hero.MaxHealth = 600 * strength;
        hero.CurrentDamage = 140 * strength;
        TheCart().object->DestroyNow();
        Create(TemplateNamed("Cart"));
        AdvanceFrame();
        const EnemyParameters& enemy = *Put("Dozer", {2, 0, 8}, false)->Stats();
        CHECK(enemy.MaxHealth == 6 * hero.CurrentDamage);
        CHECK(enemy.CollisionDamage * 6 == hero.MaxHealth);
        CHECK(TheCart().Stats()->CurrentHP == 18 * enemy.CurrentDamage);
    }
}

TEST_CASE_FIXTURE(CartRoom, "A replacement cart keeps the old one's health and position") {
    REQUIRE(Follow([] { return TheCart().GetCurrentPointIndex() == 2; }) < 10);
    TheCart().Stats()->CurrentHP = 345;
    Vector3 position = CartPosition();
    MoveHero(position);
    Stage().ReinstantiateEnemies();  // as when a partner has left
    AdvanceFrames(14);
    CHECK(Scenes::FindAll<Cart>().size() == 1);
    CHECK(Distance(CartPosition(), position) < 0.5f);
    CHECK(TheCart().GetCurrentPointIndex() == 2);
    CHECK(TheCart().Stats()->CurrentHP == 345);
    CHECK(DistanceMovedIn(1) > 0.5f);
}

TEST_CASE("Two players get the same cart past a barricade, and one can carry on alone") {
    CoopRuns runs;
    for (int leaver : {-1, 0, 1}) {
        Together::Plan plan{{"Cart_Pass"}, {}, 60};
        plan.isPlayed = true;
        plan.turn = [=](Together::Turn& now) {
            now.scriptedPlayer.play = [] { return CartPlayer::StayNearCart(); };
            if (!Cart::Instance || !Player::Instance) return;
            Player::Instance->InvincibilityStarActivated = true;
            Cart::Instance->Stats()->CurrentHP = 1000;
            if (Cart::Instance->IsDrilling()) now.report = "drills";
            if (Cart::Instance->IsRacing()) now.report = "races";
            now.isQuitting = now.player == leaver && now.report == "drills";
        };
        const std::string history = "Cart_Pass drills races ";
        runs.Add(Text("without ", leaver), plan, leaver == 0 ? "" : history,
                 leaver == 1 ? "" : history);
    }
}

TEST_CASE("The bot partner keeps the cart moving while the player is away") {
    StartOver();
    RoomTrial::StartWithBot({"Cart_Pass"});
    AdvanceFrames(10);
    WaveControlCartDefence::Instance->StopAllRoutines();  // no enemies
    REQUIRE(Cart::Instance);
    int seconds = 0;
    for (; seconds < 30 && Cart::Instance->PathProgress() < 0.15f; ++seconds) {
        for (int frame = 0; frame < 60; ++frame) {
            Player::Instance->object->SetPosition({9.5f, 0, 8});
            AdvanceFrame();
        }
    }
    CHECK(seconds < 30);
    StartOver();
}

namespace {
class Escort : public RunFromMenu {
public:
    void Enter(size_t day = 0) {
        EnterChallenge(6, day, [] { return bool(Cart::Instance); });
        AdvanceFrames(60);
        CHECK(ScreenControl::Instance->HasOpenQuestion());
        CHECK(Cart::Instance->PathProgress() == 0);
    }
};
}  // namespace

TEST_CASE_FIXTURE(Escort, "Bringing the cart home is rewarded only once") {
    size_t day = EachDay();
    int gems = PlayerData.Diamonds, coins = PlayerData.Coins;
    Enter(day);
    scriptedPlayer.play = [] {
        Player::Instance->InvincibilityStarActivated = true;
        if (Cart::Instance) Cart::Instance->Stats()->CurrentHP = 1000;
        return CartPlayer::Escort();
    };
    REQUIRE(Until(VictoryScreen::IsOpen));
    GoHome();
    CHECK(PlayerData.Diamonds == gems + 5);
    CHECK(PlayerData.Coins > coins);
    CHECK(Sent("DAILY_CHALLENGE_WON").size() == 1);
}

TEST_CASE_FIXTURE(Escort, "Damage after the cart has arrived doesn't take the victory back") {
    Enter();
    auto hasEnded = [] { return GameControl::Instance->EndStageFlag; };
    REQUIRE(Until([] { return !GameControl::Instance->EnemyDictionary.IsEmpty(); }, 20));
    WaveControlCartDefence::Instance->StopAllRoutines();
    Cart::Instance->ArrivedAtEnd = true;
    CHECK_FALSE(Until(hasEnded, 1));
    GameControl::Instance->KillAllEnemies();
    REQUIRE(Until(hasEnded, 5));
    Cart::Instance->OnTakeDamage(std::make_shared<CollisionDamage>(5000), nullptr, false);
    REQUIRE(Until(VictoryScreen::IsOpen, 5));
    CHECK(Cart::Instance);
}

TEST_CASE_FIXTURE(Escort, "Losing the cart loses the run, once, even if the hero falls with it") {
    for (bool fallsToo : {true, false}) {
        Enter();
        scriptedPlayer.play = [] { return CartPlayer::StayNearCart(); };
        REQUIRE(Until([] { return Cart::Instance->PathProgress() > 0.05f; }, 20));
        Cart::Instance->Stats()->CurrentHP = 0;
        if (fallsToo) Player::Instance->Stats()->CurrentHP = 0;
        scriptedPlayer.AdvanceFrame();
        Input::PostKey(Key::Escape, true);  // the player pauses at the worst moment
        Input::PostKey(Key::Escape, false);
        CHECK_FALSE(Until([] { return DeathScreen::Instance->IsInitialized; }, 5));
        Tap("PauseScreen/Elements/Window/Buttons/GoOn");
        REQUIRE(Until([] { return DeathScreen::Instance->IsInitialized; }, 5));
        CHECK_FALSE(VictoryScreen::IsOpen());
        GoHome();
    }
    CHECK(Sent("DAILY_CHALLENGE_WON").empty());
}

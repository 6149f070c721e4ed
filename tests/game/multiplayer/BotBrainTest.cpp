// What the bot partner sees, dodges and waits for.
#include <doctest/doctest.h>

#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/navigation/Agent.h"
#include "game/multiplayer/bot/FakeCoopBrain.h"
#include "game/multiplayer/bot/FakeCoopPlayer.h"
#include "game/multiplayer/bot/PlayerCoopFake.h"
#include "tests/ParallelRunner.h"
#include "tests/TestLog.h"
#include "tests/game/Chapters.h"
#include "tests/game/Room.h"

using State = FakeCoopPlayerState;

namespace {
// A quiet room in which the bot and the enemies do nothing by themselves.
class BotRoom {
public:
    explicit BotRoom(std::vector<Template<>> enemies = {}, const char* scene = "Arena_Party") {
        StartOver();
        RoomTrial::StartWithBot({scene}, std::move(enemies));
        AdvanceFrames(3);
        for (int i = 0; i < 300 && Stage().IsPaused(); ++i) AdvanceFrame();
        AdvanceFrames(3);
        Bot().TestingThreat = true;  // knows only the threats that a test adds
        for (auto& [object, enemy] : Stage().EnemyDictionary)
            if (enemy->BehaviourTree) enemy->BehaviourTree->SetEnabled(false);
    }
    ~BotRoom() { StartOver(); }

    static FakeCoopPlayer& Bot() { return *FakeCoopPlayer::Instance; }
    static FakeCoopBrain& Brain() { return *Bot().Brain; }
    static GameControl& Stage() { return *GameControl::Instance; }
    static SceneObject* Danger(Vector3 position, float yaw = 0) {
        SceneObject* danger = Scenes::NewObject("danger");
        danger->SetPosition(position);
        danger->SetRotation(Quaternion::Euler(0, yaw, 0));
        return danger;
    }
    static bool StepsAside() {
        Brain().ChangeBehaviourState(State::Attack);
        Brain().CurrentThreatTimeCheck = 0;
        Brain().ThreatDetection();
        return Brain().CurrentState == State::Move;
    }
};

constexpr auto Touch = TypeOfThreat::ColisionThreat;
constexpr auto Shot = TypeOfThreat::StrateBulletThreat;
constexpr auto Bomb = TypeOfThreat::OnPointDamageThreat;
}  // namespace

TEST_CASE("The bot partner dodges what would hit it, and nothing else") {
    struct Case {
        const char* name;
        ThreatInfo info;
        Vector3 from;  // relative to the bot
        float yaw;
        Vector3 impact;  // relative to the bot
        bool isDodged;
    };
    constexpr ThreatInfo body{4, 2, Touch}, shot{6, 1.5f, Shot, false, false, 0, 0.4f, 3},
        rows{6, 1.5f, Shot, false, false, 0, 1, 3}, bomb{25, 2, Bomb, false, false, 1};
    BotRoom room;
    Vector3 position{5.5f, 0, 0};
    room.Bot().object->SetPosition(position);
    for (const Case& one : {
             Case{"somebody near", body, {0, 0, 3.9f}, 0, {}, true},
             Case{"somebody farther away", body, {0, 0, 4.1f}, 0, {}, false},
             Case{"a shot from ahead", shot, {0, 0.6f, 4}, 180, {}, true},
             Case{"a shot from the left", shot, {-4, 0.6f, 0}, 90, {}, true},
             Case{"a shot that grazes", shot, {0.7f, 0.6f, 4}, 180, {}, true},
             Case{"a shot that passes", shot, {0.9f, 0.6f, 4}, 180, {}, false},
             Case{"a shot that has passed", shot, {0, 0.6f, -1}, 180, {}, false},
             Case{"the outer one of three rows", rows, {1, 0, 4}, 180, {}, true},
             Case{"between two rows", rows, {0.5f, 0, 4}, 180, {}, false},
             Case{"a bomb on his head", bomb, {0, 3, 5}, 0, {}, true},
             Case{"a bomb beside him", bomb, {0, 3, 5}, 0, {1.3f, 0, 0}, true},
             Case{"a bomb elsewhere", bomb, {0, 3, 1}, 0, {1.5f, 0, 0}, false},
         }) {
        INFO(one.name);
        SceneObject* danger = room.Danger(position + one.from, one.yaw);
        room.Bot().DictionaryOfThreats.Clear();
        room.Bot().DictionaryOfThreats[danger] = {one.info, position + one.impact, nullptr};
        CHECK(room.StepsAside() == one.isDodged);
        if (!one.isDodged || one.info.TypeOfThreat == Touch) continue;
        room.Bot().object->SetPosition(room.Bot().DestinationToMove);
        CHECK_FALSE(room.StepsAside());
        room.Bot().object->SetPosition(position);
    }
}

TEST_CASE("The bot partner never dodges into another danger or into a wall") {
    BotRoom room;
    constexpr ThreatInfo shot{6, 1.5f, Shot, false, false, 0, 0.4f, 3},
        bomb{25, 2, Bomb, false, false, 1};
    struct Case {
        Vector3 position;
        float bombOffset;
    };
    for (const Case& one : {Case{{5.5f, 0, 0}, 1.5f}, Case{{5.5f, 0, 0}, -1.5f},
                            Case{{0.5f, 0, 0}, -1.5f}, Case{{10.5f, 0, 0}, 1.5f}}) {
        room.Bot().object->SetPosition(one.position);
        auto& threats = room.Bot().DictionaryOfThreats;
        threats.Clear();
        threats[room.Danger(one.position + Vector3{0, 0, 4}, 180)] = {shot, {}, nullptr};
        Vector3 impact = one.position + Vector3{one.bombOffset, 0, 0};
        threats[room.Danger(impact)] = {bomb, impact, nullptr};
        REQUIRE(room.StepsAside());
        Vector3 destination = room.Bot().DestinationToMove;
        CHECK(Distance(destination, impact) > 1);
        CHECK((destination.x > 0.3f && destination.x < 10.7f));
    }
}

TEST_CASE("The bot partner minds only threats to everyone or to itself") {
    BotRoom room;
    room.Bot().TestingThreat = false;
    SceneObject *bot = room.Bot().object, *hero = Player::Instance->object;
    auto& threats = room.Bot().DictionaryOfThreats;
    struct Case {
        const char* key;
        SceneObject* target;
        bool isMinded;
    };
    for (const Case& one : {Case{"Shot", nullptr, true}, Case{"Shot", hero, false},
                            Case{"Shot", bot, false}, Case{"Charger", nullptr, true},
                            Case{"Charger", hero, false}, Case{"Charger", bot, true}}) {
        SceneObject* danger = room.Danger({5.5f, 0, 8});
        room.Bot().AddThreatToDictionary(danger, one.key, one.target, {});
        CHECK(threats.Has(danger) == one.isMinded);
        if (!one.isMinded) continue;
        room.Bot().AddThreatToDictionary(danger, one.key, hero, {});  // now targets the hero
        room.StepsAside();
        CHECK_FALSE(threats.Has(danger));
    }
}

TEST_CASE("The bot partner moves to where it can see its enemy, even one on top of it") {
    BotRoom room({TemplateNamed("Beety")});
    SceneObject& enemy = *room.Stage().EnemyDictionary.begin()->first;
    enemy.SetPosition(room.Bot().object->Position());
    room.Bot().FindClosestEnemy();
    CHECK(room.Bot().ClossestEnemyVisibility == EnemyVisibility::Visible);
    for (float x : {3.5f, 4.5f, 5.5f, 6.5f, 7.5f}) Create(TemplateNamed("ArenaStone"), {x, 0, 0});
    AdvanceFrame();
    room.Bot().object->SetPosition({5.5f, 0, -2});
    enemy.SetPosition({5.5f, 0, 2});
    room.Bot().FindClosestEnemy();
    CHECK(room.Bot().ClossestEnemyVisibility == EnemyVisibility::Unvisible);
    Player::Instance->object->SetActive(false);
    AdvanceFrames(10 * 60);
    CHECK(room.Stage().EnemyDictionary.IsEmpty());
}

TEST_CASE("The bot partner waits at the gate while the player walks about") {
    BotRoom room({TemplateNamed("Beety")});
    Player::Instance->Stats()->Level = 100;  // so that no skill choice opens
    room.Stage().KillAllEnemies();
    SceneObject& hero = *Player::Instance->object;
    Vector3 position = hero.Position();
    float farthest = 0;
    auto wait = [&](int seconds, float step) {
        for (int frame = 0; frame < seconds * 60 && FakeCoopPlayer::Instance; ++frame) {
            hero.SetPosition(position + Vector3{float(frame % 2) * step, 0, 0});
            AdvanceFrame();
            if (FakeCoopPlayer* bot = FakeCoopPlayer::Instance.Get())
                farthest = std::max(farthest, bot->object->Position().z);
        }
    };
    wait(15, 0.1f);
    CHECK(room.Brain().CurrentState == State::Idle);
    CHECK((farthest > 8 && farthest < 10));
    wait(6, 0);
    CHECK(farthest > 10);
}

TEST_CASE("A pause doesn't remove a downed bot partner that can still get up") {
    for (int lives : {0, 1}) {
        BotRoom room({TemplateNamed("Beety")});
        room.Bot().NumberOfLifes = lives;
        room.Bot().Stats()->CurrentHP = 0;
        AdvanceFrames(5);
        for (GamePause pause : {GamePause::YES, GamePause::NO}) {
            room.Stage().GamePause = pause;
            AdvanceFrames(5);
        }
        CHECK(FakeCoopPlayer::Instance);
        AdvanceFrames(3 * 60);
        CHECK(bool(FakeCoopPlayer::Instance) == (lives > 0));
    }
}

// Fights in a room with its own enemies. Returns an error if the bot gets stuck.
static std::string Fight(const std::string& room, bool isOlder) {
    TestLog log;
    StartOver();
    isOlder ? RoomTrial::Start(room) : RoomTrial::StartWithBot({room});
    AdvanceFrames(3);
    if (isOlder) Scenes::NewObject("Arrival")->Add<OlderPartner>();
    Chance().Seed(1);
    BotPartner& bot = *BotPartner::Instance;
    bot.SetHPAndDamage();
    GameControl& stage = *GameControl::Instance;
    Player::Instance->Stats()->IsInvincible = bot.Stats()->IsInvincible = true;
    std::string who = room + (isOlder ? ": the earlier one " : ": he ");
    int running = 0, blind = 0;  // frames of running on the spot, or of shooting at a stone
    for (int frame = 0; frame < 2 * 60 * 60 && !stage.EndStageFlag; ++frame) {
        Vector3 position = bot.object->Position();
        AdvanceFrame();
        bool isWalking = !bot.Agent->isStopped, isWaiting = stage.IsPaused() || bot.Agent->isHeld;
        bool isOnTheSpot = Distance(position, bot.object->Position()) < 0.01f;
        running = isWalking && isOnTheSpot && !isWaiting ? running + 1 : 0;
        bool isHidden = bot.ClossestEnemyVisibility == EnemyVisibility::Unvisible;
        blind = !isWalking && isHidden && !isWaiting ? blind + 1 : 0;
        if (running > 20)
            return Text(who, "runs on the spot at ", position.x, " ", position.z, "\n");
        if (blind > 60)
            return Text(who, "shoots at a stone from ", position.x, " ", position.z, "\n");
    }
    return stage.EndStageFlag ? "" : who + "ends no fight\n";
}

TEST_CASE("Neither bot partner gets stuck in any room") {
    ParallelRunner all;
    for (const std::string& scene : Content::Names("scenes"))
        for (bool isOlder : {false, true})
            if (ChapterOfRoom(scene) && RoomTrial::IsRoom(scene))
                all.Add([=] { return Fight(scene, isOlder); });
    CHECK(all.Run() == "");
}

// Last man standing and the duel: who wins, and what it pays.
#include "tests/game/modes/Rivals.h"

#include "game/modes/EnemyInstantiationContoller.h"
#include "game/modes/LastManStandingController.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/progression/events/CustomEvent.h"
#include "game/stage/ReviveScreen.h"
#include "game/stage/VictoryScreen.h"
#include "tests/game/multiplayer/CoopRuns.h"
#include "tests/game/progression/ShortRuns.h"

using GamesparksData::PlayerData;

TEST_CASE("A player who falls or leaves has lost, and the other one has won") {
    enum { Falls, Minimises, Closes, Quits };
    CoopRuns runs;
    for (std::string room : {"Last_Clearing", "Duel_Ice"})
        for (int fate : {Falls, Minimises, Closes, Quits})
            for (int loser : {0, 1}) {
                Together::Plan plan{{room}, {}, 30};
                plan.isPlayed = true;
                plan.turn = [=](Together::Turn& now) {
                    if (now.frame == 1) now.scriptedPlayer.play = [] { return Vector3{}; };
                    bool isTime = now.player == loser && now.frame == 400;
                    if (isTime && fate == Falls) Player::Instance->Stats()->CurrentHP = 0;
                    if (isTime && fate == Minimises) now.minimisedFor = 1;
                    now.isQuitting = isTime && fate == Closes;
                    if (isTime && fate == Quits) {
                        GameSettings::GameState = GameState::SinglePlayer;
                        SceneControl::Instance->LoadMenuScene();
                    }
                    ReportOutcome(now);
                };
                std::string won = room + " won MenuScene ", lost = room + " lost MenuScene ";
                if (fate == Quits) lost = room + " MenuScene ";
                if (fate == Closes) lost = "";
                runs.Add(Text(room, " ", fate, " ", loser), plan, loser == 0 ? lost : won,
                         loser == 1 ? lost : won);
            }
}

TEST_CASE("Losing the connection to the other player doesn't win a duel") {
    Together::Plan plan{{"Duel_Ice"}, {}, 30};
    plan.isPlayed = true;
    plan.killed = 2;  // the relay
    plan.killedAfter = 5;
    plan.turn = ReportOutcome;
    CoopRuns runs;
    runs.Add("cut off", plan, "Duel_Ice lost MenuScene ", "Duel_Ice lost MenuScene ");
}

TEST_CASE("Last man standing allows a reported pause of less than three seconds") {
    CoopRuns runs;
    for (int away : {0, 1})
        for (int seconds : {2, 4}) {
            Together::Plan plan{{"Last_Clearing"}, {}, 50};
            plan.isPlayed = true;
            plan.turn = [=](Together::Turn& now) {
                if (now.frame == 1) now.scriptedPlayer.play = [] { return Vector3{}; };
                Player* hero = Player::Instance.Get();
                auto* waves = EnemyInstantiationContoller::Instance.Get();
                if (!hero || !waves) return;
                hero->Stats()->IsInvincible = true;
                hero->WaitTime = 100;  // does not shoot
                hero->SetWaitTime();
                int left = 500, back = left + seconds * 60;
                if (now.player == away && (now.frame == left || now.frame == back))
                    Call(*GameControl::Instance, "OnPauseStatusChange", {now.frame == left});
                auto* rival = Scenes::FindFirst<FakePlayer>();
                bool isTime = now.frame == left + 60 || now.frame == back + 60;
                if (now.player != away && isTime && rival)
                    now.report = Text(PhotonNetworkExtension::IsMasterClient() ? "leads-" : "",
                                      rival->object->tag);
                if (waves->waveCounter == 3 && waves->waveTimer < 0)  // three waves: 4 + 3 + 3
                    now.report = Text(GameControl::Instance->EnemyDictionary.Size());
                ReportOutcome(now);
            };
            std::string room = "Last_Clearing ", ends[2];
            ends[away] = room + (seconds > 3 ? "lost " : "10 ");
            ends[1 - away] =
                room + "leads-Player " + (seconds > 3 ? "won " : "leads-FakePlayer 10 ");
            runs.Add(Text(away, " away for ", seconds), plan, ends[0], ends[1]);
        }
}

TEST_CASE("A player whose game hangs for two waves sees the same wave as the rival afterwards") {
    Together::Plan plan{{"Last_Clearing"}, {}, 40};
    plan.isPlayed = true;
    plan.turn = [frameOfStart = 0](Together::Turn& now) mutable {
        Player* hero = Player::Instance.Get();
        auto* waves = EnemyInstantiationContoller::Instance.Get();
        if (!hero || !waves) return;
        hero->Stats()->IsInvincible = true;
        if (frameOfStart == 0) frameOfStart = now.frame;  // on a busy machine, they meet later
        int frame = now.frame - frameOfStart;
        if (now.player == 1 && frame == 390) now.hangsFor = 6;
        bool isHost = now.player == 0;
        for (EnemyBehavior* enemy : GameControl::Instance->UniqueEnemies())
            if (isHost && enemy->object->IsActive()) enemy->Stats()->CurrentHP = 0;
        if (frame == 1550) now.report = Text(waves->waveCounter);
    };
    CoopRuns runs;
    runs.Add("hangs", plan, "Last_Clearing 8 ", "Last_Clearing 8 ");
}

TEST_CASE("In a duel a shot hurts the rival, and both players see it") {
    Together::Plan plan{{"Duel_Ruins"}, {}, 12};
    plan.isPlayed = true;
    plan.turn = [](Together::Turn& now) {
        if (now.frame == 1) now.scriptedPlayer.play = [] { return Vector3{}; };
        auto* rival = Scenes::FindFirst<FakePlayer>();
        if (now.frame < 60 || !rival) return;
        Player& hero = *Player::Instance;
        hero.object->SetPosition({3.5f, 0, now.player == 0 ? -6.0f : 6.0f});
        if (now.player == 1) {  // does not shoot
            hero.WaitTime = 100;
            hero.SetWaitTime();
        }
        auto condition = [](const PlayerBehavior& player) {
            return player.Stats()->CurrentHP < RivalControl::Health ? "hurt" : "whole";
        };
        if (now.frame == 500) now.report = Text(condition(hero), "-", condition(*rival));
    };
    CoopRuns runs;
    runs.Add("shots", plan, "Duel_Ruins whole-hurt ", "Duel_Ruins hurt-whole ");
}

TEST_CASE("Players who hide in a duel must fight once the stones have sunk") {
    Together::Plan plan{{"Duel_Ice"}, {}, 150};
    plan.isPlayed = true;
    plan.turn = [](Together::Turn& now) {
        // One player pushes against the stone, and doesn't shoot in the meantime.
        bool isPushing = now.player == 1;
        if (now.frame == 1)
            now.scriptedPlayer.play = [=] { return Vector3{0, 0, isPushing ? -1.0f : 0}; };
        Player* hero = Player::Instance.Get();
        if (!now.report.empty() || !hero) return;
        ReportOutcome(now);
        bool isPast = isPushing && hero->object->Position().z < 4;
        if (!now.report.empty() && isPast) now.report += "-outside";
    };
    CoopRuns runs;
    runs.Add("hidden", plan, "Duel_Ice won ", "Duel_Ice lost-outside ");
}

namespace {
class Rival : public ShortRuns {
public:
    static void Begin(int event) {
        PlayerData.MapProgress.Chapter = 5;
        CustomEvent::Begin(GamesparksData::EventParametersGS.at(event));
    }
    static bool IsFighting() {
        return BotPartner::Instance && GameControl::Instance &&
               GameControl::Instance->NumberOfEnemies > 0;
    }
    static bool IsInMenu() { return Scenes::ActiveName() == "MenuScene"; }
};
}  // namespace

TEST_CASE_FIXTURE(Rival,
                  "Against the bot, surviving pays the first prize and falling pays the second") {
    Begin(3);
    int tickets = PlayerData.Tickets, gems = PlayerData.Diamonds, coins = PlayerData.Coins;
    REQUIRE(PlayUntil(IsFighting));
    CHECK(PlayerData.Tickets == tickets - 1);
    SUBCASE("won") {
        BotPartner::Instance->Stats()->CurrentHP = 0;
        REQUIRE(PlayUntil([] { return GameControl::Instance->EndStageFlag; }));
        Player::Instance->Stats()->CurrentHP = 0;  // too late to lose
        REQUIRE(PlayUntil([] { return ReviveScreen::IsShown() || VictoryScreen::IsOpen(); }));
        CHECK_FALSE(ReviveScreen::IsShown());  // the bot has lost, and stays down
        REQUIRE(PlayUntil(IsInMenu));
        CHECK(PlayerData.Diamonds == gems + 10);
        CHECK(PlayerData.Coins < coins + 100);
    }
    SUBCASE("lost") {
        Player::Instance->Stats()->CurrentHP = 0;
        REQUIRE(PlayUntil([] { return DeathScreen::Instance->IsInitialized; }));
        REQUIRE(PlayUntil(IsInMenu));
        CHECK(PlayerData.Diamonds == gems);
        CHECK(PlayerData.Coins == coins + 50);
    }
}

TEST_CASE_FIXTURE(Rival, "Reviving costs 30 gems, and the match can still be won") {
    Begin(3);
    REQUIRE(PlayUntil(IsFighting));
    int gems = PlayerData.Diamonds;
    Player& hero = *Player::Instance;
    hero.Stats()->CurrentHP = 0;
    REQUIRE(PlayUntil([&] { return hero.PlayerDied; }));
    GameControl::Instance->RevieveScreenOpen();
    AdvanceFrames(120);
    CHECK_FALSE(DeathScreen::Instance->IsInitialized);
    Tap("ReviveScreen/Panel/Offers/Gems");
    AdvanceFrames(10);
    CHECK(PlayerData.Diamonds == gems - 30);
    CHECK_FALSE(hero.PlayerDied);
    CHECK(hero.IsEnabled());
    BotPartner::Instance->Stats()->CurrentHP = 0;
    REQUIRE(PlayUntil(IsInMenu));
    CHECK(PlayerData.Diamonds == gems - 30 + 10);
}

TEST_CASE_FIXTURE(Rival,
                  "Enemies from earlier waves are scaled up with the new ones, and fight on") {
    Begin(3);
    REQUIRE(PlayUntil(IsFighting));
    auto& stage = static_cast<LastManStandingController&>(*GameControl::Instance);
    std::vector<EnemyBehavior*> enemies = stage.UniqueEnemies();
    REQUIRE(PlayUntil([&] { return enemies[0]->HasStarted(); }));
    EnemyParameters &unhurt = *enemies[0]->Stats(), &hurt = *enemies[1]->Stats();
    CHECK(unhurt.MaxHealth > 2 * GamesparksData::EnemyDataGS.at(unhurt.ID).HP);  // for two players
    unhurt.MaxHealth = unhurt.CurrentHP = hurt.MaxHealth = 100;
    hurt.CurrentHP = 60;
    unhurt.CurrentDamage = unhurt.CollisionDamage = 10;
    stage.StageRestartCount = 2;
    EnemyInstantiationContoller::Instance->InitializaEnemyParameters();
    CHECK(Text(unhurt.CurrentHP, "/", unhurt.MaxHealth) == "180/180");
    CHECK(Text(hurt.CurrentHP, "/", hurt.MaxHealth) == "60/180");
    CHECK(Text(unhurt.CurrentDamage, " ", unhurt.CollisionDamage) == "20 20");
    CHECK(enemies[0]->object->IsActive());
    CHECK(stage.TotalXPForLevel == 0);
}

TEST_CASE_FIXTURE(Rival, "A pause holds back the next wave") {
    Begin(4);
    REQUIRE(PlayUntil(IsFighting));
    GameControl::Instance->GamePause = GamePause::YES;
    AdvanceFrames(20 * 60);
    CHECK(EnemyInstantiationContoller::Instance->waveCounter == 1);
}

TEST_CASE_FIXTURE(Rival,
                  "Against the bot, surviving twelve waves wins, with a skill after every third") {
    Begin(4);
    REQUIRE(PlayUntil(IsFighting));
    std::string skillsByWave;
    int before = 0;
    REQUIRE(PlayUntil([&] {
        Player::Instance->Stats()->IsInvincible = true;
        int wave = EnemyInstantiationContoller::Instance->waveCounter;
        int skills = int(Player::Instance->SkillControl->GetAllSkills().size());
        if (std::exchange(before, wave) != wave) skillsByWave += Text(wave, ":", skills, " ");
        for (EnemyBehavior* enemy : GameControl::Instance->UniqueEnemies())
            if (enemy->object->IsActive()) enemy->Stats()->CurrentHP = 0;
        return VictoryScreen::IsOpen();
    }));
    CHECK(skillsByWave == "1:0 2:0 3:0 4:1 5:1 6:1 7:2 8:2 9:2 10:3 11:3 12:3 ");
    CHECK(EnemyInstantiationContoller::Instance->WaveDatas[0].TimerForWave == 10);  // down from 12
}

TEST_CASE_FIXTURE(Rival, "A duel costs nothing if the other player leaves as it begins") {
    int coins = PlayerData.Coins;
    const auto& duel = GamesparksData::EventParametersGS.at(5);
    GameSettings::CurrentEvent = std::make_shared<const GamesparksData::EventParameters>(duel);
    GameSettings::CurrentEventID = 5;
    SceneControl::Instance->PrepareRun({.levels = duel.Levels, .frame = 3, .poolTag = "W3_"});
    SceneControl::Instance->LoadScene();
    REQUIRE(PlayUntil([] { return !IsInMenu(); }));
    REQUIRE(PlayUntil(IsInMenu));
    AdvanceFrames(60);
    CHECK(PlayerData.Coins == coins);
}

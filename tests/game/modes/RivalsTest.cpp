// Last man standing and the duel: who wins, and what that brings.
#include "tests/game/modes/Rivals.h"

#include "game/modes/EnemyInstantiationContoller.h"
#include "game/multiplayer/bot/BotPartner.h"
#include "game/progression/events/CustomEvent.h"
#include "game/stage/VictoryScreen.h"
#include "tests/game/multiplayer/RunsTogether.h"
#include "tests/game/progression/ShortRuns.h"

using GamesparksData::PlayerData;

TEST_CASE("Whoever falls or leaves has lost, and the other one has won") {
    enum { Falls, Minimises, Closes };
    RunsTogether runs;
    for (std::string room : {"Last_Clearing"})
        for (int fate : {Falls, Minimises, Closes})
            for (int loser : {0, 1}) {
                Together::Plan plan{{room}, {}, 30};
                plan.isPlayed = true;
                plan.turn = [=](Together::Turn& now) {
                    if (now.frame == 1) now.hands.play = [] { return Vector3{}; };
                    bool isTime = now.player == loser && now.frame == 400;
                    if (isTime && fate == Falls) Player::Instance->Stats()->CurrentHP = 0;
                    if (isTime && fate == Minimises) now.minimisedFor = 1;
                    now.isLeft = isTime && fate == Closes;
                    TellEnd(now);
                };
                std::string lost = fate == Closes ? "" : room + " lost MenuScene ",
                            won = room + " won MenuScene ";
                runs.Add(Text(room, " ", fate, " ", loser), plan, loser == 0 ? lost : won,
                         loser == 1 ? lost : won);
            }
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

TEST_CASE_FIXTURE(
    Rival, "Beside the bot the last one alive gets the first prize, the other one the second") {
    Begin(3);
    int tickets = PlayerData.Tickets, gems = PlayerData.Diamonds, coins = PlayerData.Coins;
    REQUIRE(PlayUntil(IsFighting));
    CHECK(PlayerData.Tickets == tickets - 1);
    SUBCASE("won") {
        BotPartner::Instance->Stats()->CurrentHP = 0;
        REQUIRE(PlayUntil(VictoryScreen::IsOpen));
        REQUIRE(PlayUntil(IsInMenu));
        CHECK(PlayerData.Diamonds == gems + 10);
    }
    SUBCASE("lost") {
        Player::Instance->Stats()->CurrentHP = 0;
        REQUIRE(PlayUntil([] { return DeathScreen::Instance->IsInitialized; }));
        REQUIRE(PlayUntil(IsInMenu));
        CHECK(PlayerData.Diamonds == gems);
        CHECK(PlayerData.Coins == coins + 150);
    }
}

TEST_CASE_FIXTURE(Rival, "Beside the bot six waves are enough, with a skill after the third") {
    Begin(4);
    REQUIRE(PlayUntil(IsFighting));
    std::string way;
    int before = 0;
    REQUIRE(PlayUntil([&] {
        Player::Instance->Stats()->IsInvincible = true;
        int wave = EnemyInstantiationContoller::Instance->waveCounter;
        int skills = int(Player::Instance->SkillControl->GetAllSkills().size());
        if (std::exchange(before, wave) != wave) way += Text(wave, ":", skills, " ");
        for (EnemyBehavior* enemy : GameControl::Instance->WholeEnemies())
            if (enemy->object->IsActive()) enemy->Stats()->CurrentHP = 0;
        return VictoryScreen::IsOpen();
    }));
    CHECK(way == "1:0 2:0 3:0 4:1 5:1 6:1 ");
}

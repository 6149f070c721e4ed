// Tower defence: its rules in the valley, and its whole way from the menu and back.
#include <doctest/doctest.h>

#include "engine/sound/Sound.h"
#include "engine/sound/SoundLog.h"
#include "game/GameSettings.h"
#include "game/combat/ResistancesFromAttacksComponent.h"
#include "game/modes/towers/EnemiesForTowerDefence.h"
#include "game/modes/towers/TowerBase.h"
#include "game/modes/towers/TowerBullets.h"
#include "game/modes/towers/TowerDefenceGameControl.h"
#include "game/services/PopupManager.h"
#include "game/skills/SkillControl.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/LevelToMatrix.h"
#include "game/stage/VictoryScreen.h"
#include "game/stage/waves/WaveControl.h"
#include "tests/game/Room.h"
#include "tests/game/modes/RunFromMenu.h"
#include "tests/game/modes/TowerPlayer.h"

using GamesparksData::PlayerData;

namespace {
// Before the first wave, which the tests keep back.
struct Valley : Room {
    static constexpr Vector3 Mortar{4.5f, 0, -0.5f}, Beside{4.5f, 0, -1.8f};

    Valley() : Room("Tower_Valley", 0) {
        WaveControl::Instance->StopAllRoutines();
        Hero().InvincibilityStarActivated = true;
    }
    void Stand(Vector3 place) { Hero().object->SetPosition(place); }
    Tower* BuildMortar() {
        Stand(Beside);
        REQUIRE(RunUntil([] { return Scenes::FindFirst<Tower>(); }) < 3);
        return Scenes::FindFirst<Tower>();
    }
    EnemyBehavior* Meet(const char* name, Vector3 place) {
        auto* enemy = Put<>(name, place);
        Stage().InitializeLevelParameters();
        enemy->StopMove();
        return enemy;
    }
};
}  // namespace

TEST_CASE_FIXTURE(Valley, "One builds by standing there, and whoever leaves or falls begins anew") {
    Stand(Beside);
    Run(1.5f);
    CHECK(Hero().BuildingTower);
    Stand({5.5f, 0, -5});
    Run(0.1f);
    CHECK_FALSE(Hero().BuildingTower);
    Stand(Beside);
    Run(1.5f);
    Hero().PlayerDied = true;
    Run(1);
    Hero().PlayerDied = false;
    Run(1.5f);
    CHECK_FALSE(Scenes::FindFirst<Tower>());
    Pause(true);
    Run(2);
    CHECK_FALSE(Scenes::FindFirst<Tower>());
    Pause(false);
    Run(1);
    CHECK(Scenes::FindFirst<Tower>());
    CHECK_FALSE(Hero().BuildingTower);
}

TEST_CASE_FIXTURE(Valley,
                  "A tower stands for its time, without pauses, and leaves its place free") {
    size_t places = Scenes::FindAll<TowerSpot>().size();
    float life = BuildMortar()->TimeLife;
    Stand({5.5f, 0, -5});
    CHECK(Scenes::FindAll<TowerSpot>().size() == places - 1);
    Pause(true);
    Run(life);
    Pause(false);
    CHECK(RunUntil([] { return !Scenes::FindFirst<Tower>(); }, 30) ==
          doctest::Approx(life).epsilon(0.02));
    CHECK(Scenes::FindAll<TowerSpot>().size() == places);
    BuildMortar();
}

TEST_CASE_FIXTURE(Valley, "The mortar hits all who stand together, also where its target is gone") {
    EnemyBehavior* target = Meet("TowerYeti", {9.5f, 0, 3.5f});
    EnemyBehavior* neighbour = Meet("TowerYeti", {8.2f, 0, 4.2f});
    BuildMortar();
    Hero().PlayerDied = true;  // only the mortar fires
    auto fires = [] { return bool(Scenes::FindFirst<TowerParabolBullet>()); };
    REQUIRE(RunUntil(fires) < 4);
    int health = neighbour->Stats()->CurrentHP;
    target->object->Destroy();
    REQUIRE(RunUntil([&] { return !fires(); }) < 2);
    Run(0.1f);
    CHECK(neighbour->Stats()->CurrentHP == health - 210);
}

TEST_CASE_FIXTURE(Valley, "The gun fires at whom it sees, and only turns to who hides") {
    Hero().PlayerDied = true;
    auto* gun = Create(TemplateNamed<Tower>("GunTower"), Vector3{5.5f, 0, -3.5f});
    EnemyBehavior* hidden = Meet("TowerYeti", {5.5f, 0, 1.5f});
    Run(2);
    CHECK(hidden->Stats()->CurrentHP == hidden->Stats()->MaxHealth);
    CHECK(Angle(gun->BodyToRotate->Forward(), Vector3::Forward()) < 5);
    EnemyBehavior* seen = Meet("TowerYeti", {0.5f, 0, -3.5f});
    Run(2);
    CHECK(hidden->Stats()->CurrentHP == hidden->Stats()->MaxHealth);
    CHECK(seen->Stats()->CurrentHP < seen->Stats()->MaxHealth);
    Pause(true);  // not by the player: what flies is gone
    Run(0.1f);
    CHECK_FALSE(Scenes::FindFirst<TowerRegularBullet>());
}

TEST_CASE_FIXTURE(Valley,
                  "Whoever gets into the base hurts it, however well the hero is armoured") {
    auto& resistances = Hero().object->Get<ResistancesFromAttacksComponent>()->Resistances;
    resistances[DamageType::RANGED] = 50;
    EnemyBehavior* enemy = Meet("TowerBeety", {2.5f, 0, 0});
    int health = Hero().Stats()->CurrentHP;
    Scenes::FindFirst<TowerMain>()->LetIn(*enemy);
    Run(0.1f);
    CHECK(Hero().Stats()->CurrentHP == health - enemy->Stats()->CurrentDamage);
}

TEST_CASE_FIXTURE(Valley, "Who stands still makes no steps") {
    auto* beetle = Put<>("TowerBeety");
    Run(2);
    CHECK(SoundLog::Count("Beetle_Move") > 2);
    beetle->StopMove();
    Run(1);
    CHECK_FALSE(Sound::IsPlaying("Beetle_Move"));
}

TEST_CASE("However thick the crowd, nobody takes a short cut through the river") {
    Room room("Tower_Island", 0);
    room.Hero().InvincibilityStarActivated = true;
    int wet = 0;
    for (int frame = 0; frame < 70 * 60; ++frame) {
        AdvanceFrame();
        for (auto* enemy : Scenes::FindAll<EnemiesForTowerDefence>()) {
            const LevelToMatrix& grid = *LevelToMatrix::Instance;
            Tile tile = grid.TileAt(enemy->object->Position());
            wet += !grid.CheckIfTileAvailable(tile.row, tile.col, OverObstacleMove::No);
        }
    }
    CHECK(wet == 0);
}

namespace {
class Challenge : public RunFromMenu {
public:
    void Enter() {
        EnterChallenge(1, 0, [] { return bool(WaveControl::Instance); });
        CHECK(WaveControl::Instance->CurrentWaveIndex == 0);
        CHECK(GameControl::Instance->CoinsCollected == 0);
    }
    // Nobody fights: it falls dead, or gets in.
    void PlayToMenu(bool getIn) {
        hands.play = [] { return Vector3{}; };
        for (int frame = 0; frame < 4 * 60 * 60; ++frame) {
            hands.AdvanceFrame();
            if (Scenes::ActiveName() == "MenuScene") break;
            mostWaves = std::max(mostWaves, WaveControl::Instance->CurrentWaveIndex);
            for (auto* enemy : Scenes::FindAll<EnemiesForTowerDefence>()) {
                bool isLast = WaveControl::Instance->CurrentWaveIndex ==
                              WaveControl::Instance->NumberOfWaves();
                TowerMain* base = Scenes::FindFirst<TowerMain>();
                if (getIn || (isLast && GameControl::Instance->EnemyDictionary.Size() == 1))
                    enemy->object->SetPosition(base->object->Position() + Vector3{1.4f, 0, 0});
                else
                    enemy->Stats()->CurrentHP = 0;
            }
        }
        GoHome();
    }

    int mostWaves = 0;
};
}  // namespace

TEST_CASE_FIXTURE(Challenge,
                  "The base is saved also when the last one gets in, and lost after six; each win "
                  "pays once") {
    int gems = PlayerData.Diamonds, coins = PlayerData.Coins;
    Enter();
    PlayToMenu(false);
    CHECK(mostWaves == 6);
    CHECK(PlayerData.Diamonds == gems + 5);
    CHECK(PlayerData.Coins > coins);

    PlayerData.RemainingRevives = 0;
    coins = PlayerData.Coins;
    mostWaves = 0;
    Enter();
    PlayerData.RemainingRevives = 0;
    PlayToMenu(true);
    CHECK(mostWaves < 6);
    CHECK(PlayerData.Diamonds == gems + 5);
    CHECK(PlayerData.Coins == coins);
    CHECK(Sent("DAILY_CHALLENGE_WON").size() == 1);
}

TEST_CASE_FIXTURE(Challenge, "Whom the last enemy fells gets up and has won, or has lost") {
    bool getsUp = false;
    SUBCASE("up again") {
        getsUp = true;
    }
    SUBCASE("lost") {}
    int gems = PlayerData.Diamonds;
    Enter();
    WaveControl& waves = *WaveControl::Instance;
    hands.play = [] { return Vector3{}; };
    while (GameControl::Instance->EnemyDictionary.IsEmpty()) hands.AdvanceFrame();
    waves.CurrentWaveIndex = waves.NumberOfWaves();
    AdvanceFrames(60);  // they have stepped out
    Player::Instance->LastChance = true;
    Player::Instance->Stats()->CurrentHP = 1;
    PlayerData.RemainingRevives = getsUp ? 2 : 0;
    Vector3 door = Scenes::FindFirst<TowerMain>()->DestroyerForEnemy->Position();
    for (auto* enemy : Scenes::FindAll<EnemiesForTowerDefence>()) enemy->object->SetPosition(door);
    AdvanceFrames(5);
    CHECK(Player::Instance->PlayerDied);
    CHECK(GameControl::Instance->EnemyDictionary.IsEmpty());
    while (!EndScreen::EndScreenInstance || !EndScreen::EndScreenInstance->IsInitialized)
        hands.AdvanceFrame();
    CHECK(VictoryScreen::IsOpen() == getsUp);
    GoHome();
    CHECK(PlayerData.Diamonds == gems + (getsUp ? 5 : 0));
}

TEST_CASE_FIXTURE(Challenge, "A pause leaves the time to look round before the first wave") {
    Enter();
    while (!GameControl::Instance->IsPaused()) hands.AdvanceFrame();
    while (GameControl::Instance->IsPaused()) hands.AdvanceFrame();  // a skill is chosen
    Tap("GameHUD/PauseButton");
    AdvanceFrames(5 * 60);
    Tap("PauseScreen/Elements/Window/Buttons/GoOn");
    AdvanceFrames(4 * 60);
    CHECK(WaveControl::Instance->CurrentWaveIndex == 0);
    AdvanceFrames(60);
    CHECK(WaveControl::Instance->CurrentWaveIndex == 1);
}

TEST_CASE_FIXTURE(
    Challenge, "Enemies are as strong as he came, whatever he wears; the skills he chooses help") {
    PlayerData.AcquiredTalents = {
        {{}, 2, Talents::Attack, 9}, {{}, 3, Talents::MaxHP, 9}, {{}, 5, Talents::AttackSpeed, 9}};
    Enter();
    AdvanceFrames(3);
    const PlayerParameters& hero = *Player::Instance->Stats();
    // In the time in which a hero without talents fires once.
    auto hitOfHero = [&] { return RoundToInt(float(hero.CurrentDamage) * hero.AttackSpeed / 2); };
    int hit = hitOfHero(), health = hero.MaxHealth;
    CHECK(hero.CurrentDamage > TowerDefenceGameControl::BaseDamage());
    CHECK(hit > hero.CurrentDamage);
    int damage = hero.CurrentDamage;
    for (Skills skill : {Skills::MaxHP, Skills::WeaponPowerMinor})
        Player::Instance->SkillControl->AddSkill(skill);
    CHECK(hero.CurrentDamage > damage);
    CHECK(hero.MaxHealth > health);
    GamesparksData::EnemyDataGS.at(97).HP = 100;  // less than one hit
    for (auto [name, hits] : {std::pair{"TowerBeety", 1}, {"TowerDozer", 6}, {"TowerYeti", 15}}) {
        const auto& enemy = *Create(TemplateNamed<EnemyParameters>(name), Vector3{2.5f, 0, 8});
        CHECK(enemy.MaxHealth == hits * hit);
        CHECK(enemy.CollisionDamage == (health + 5) / 6);  // the sixth one leaves him nothing
    }
    auto* gun = Create(TemplateNamed<Tower>("GunTower"), Vector3{5.5f, 0, -3.5f});
    AdvanceFrames(2);
    CHECK(gun->DamagaToDeal == RoundToInt(0.5f * float(hitOfHero())));
}

// Tower defence: its rules, and a whole run from the menu and back.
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
// The room before its first wave, which never comes.
struct Valley : Room {
    static constexpr Vector3 Mortar{4.5f, 0, -0.5f}, BesideMortar{4.5f, 0, -1.8f};

    Valley() : Room("Tower_Valley", 0) {
        WaveControl::Instance->StopAllRoutines();
        Hero().InvincibilityStarActivated = true;
    }
    void MoveHero(Vector3 position) { Hero().object->SetPosition(position); }
    Tower* BuildMortar() {
        MoveHero(BesideMortar);
        REQUIRE(RunUntil([] { return Scenes::FindFirst<Tower>(); }) < 3);
        return Scenes::FindFirst<Tower>();
    }
    EnemyBehavior* PutStanding(const char* name, Vector3 position) {
        auto* enemy = Put<>(name, position);
        Stage().InitializeLevelParameters();
        enemy->StopMove();
        return enemy;
    }
};
}  // namespace

TEST_CASE_FIXTURE(Valley, "Standing at a spot builds a tower; leaving or falling starts it over") {
    MoveHero(BesideMortar);
    Run(1.5f);
    CHECK(Hero().BuildingTower);
    MoveHero({5.5f, 0, -5});
    Run(0.1f);
    CHECK_FALSE(Hero().BuildingTower);
    MoveHero(BesideMortar);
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

TEST_CASE_FIXTURE(Valley, "The hero hammers and doesn't shoot, whichever spot he comes from") {
    Vector3 left{2.9f, 0, -0.5f}, right{3.1f, 0, -0.5f};  // each in reach of another spot
    for (Vector3 position : {left, right, left}) {
        MoveHero(position);
        Run(0.1f);
        CHECK(Hero().BuildingTower);
    }
}

TEST_CASE_FIXTURE(Valley,
                  "A tower lasts for its set time, not counting pauses, and then frees its spot") {
    size_t spots = Scenes::FindAll<TowerSpot>().size();
    float life = BuildMortar()->TimeLife;
    MoveHero({5.5f, 0, -5});
    CHECK(Scenes::FindAll<TowerSpot>().size() == spots - 1);
    Pause(true);
    Run(life);
    Pause(false);
    CHECK(RunUntil([] { return !Scenes::FindFirst<Tower>(); }, 30) ==
          doctest::Approx(life).epsilon(0.02));
    CHECK(Scenes::FindAll<TowerSpot>().size() == spots);
    BuildMortar();
}

TEST_CASE_FIXTURE(Valley,
                  "The mortar hits everything around its target, even if the target is gone") {
    EnemyBehavior* target = PutStanding("TowerYeti", {9.5f, 0, 3.5f});
    EnemyBehavior* neighbour = PutStanding("TowerYeti", {8.2f, 0, 4.2f});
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

TEST_CASE_FIXTURE(Valley,
                  "The gun shoots at enemies it can see, and only turns towards hidden ones") {
    Hero().PlayerDied = true;
    auto* gun = Create(TemplateNamed<Tower>("GunTower"), Vector3{5.5f, 0, -3.5f});
    EnemyBehavior* hidden = PutStanding("TowerYeti", {5.5f, 0, 1.5f});
    Run(2);
    CHECK(hidden->Stats()->CurrentHP == hidden->Stats()->MaxHealth);
    CHECK(Angle(gun->BodyToRotate->Forward(), Vector3::Forward()) < 5);
    EnemyBehavior* seen = PutStanding("TowerYeti", {0.5f, 0, -3.5f});
    Run(2);
    CHECK(hidden->Stats()->CurrentHP == hidden->Stats()->MaxHealth);
    CHECK(seen->Stats()->CurrentHP < seen->Stats()->MaxHealth);
    Pause(true);  // a pause by the game, not the player, removes bullets in flight
    Run(0.1f);
    CHECK_FALSE(Scenes::FindFirst<TowerRegularBullet>());
}

TEST_CASE_FIXTURE(Valley,
                  "Enemies that get into the base hurt it, whatever the hero's resistances") {
    auto& resistances = Hero().object->Get<ResistancesFromAttacksComponent>()->Resistances;
    resistances[DamageType::RANGED] = 50;
    EnemyBehavior* enemy = PutStanding("TowerBeety", {2.5f, 0, 0});
    int health = Hero().Stats()->CurrentHP;
    Scenes::FindFirst<TowerMain>()->OnEnemyEntered(*enemy);
    Run(0.1f);
    CHECK(Hero().Stats()->CurrentHP == health - enemy->Stats()->CurrentDamage);
}

TEST_CASE_FIXTURE(Valley, "An enemy that stands still makes no footsteps") {
    auto* beetle = Put<>("TowerBeety");
    Run(2);
    CHECK(SoundLog::Count("Beetle_Move") > 2);
    beetle->StopMove();
    Run(1);
    CHECK_FALSE(Sound::IsPlaying("Beetle_Move"));
}

TEST_CASE("Enemies never take a short cut through the river, however thick the crowd") {
    Room room("Tower_Island", 0);
    room.Hero().InvincibilityStarActivated = true;
    int framesInRiver = 0;
    for (int frame = 0; frame < 70 * 60; ++frame) {
        AdvanceFrame();
        for (auto* enemy : Scenes::FindAll<EnemiesForTowerDefence>()) {
            const LevelToMatrix& grid = *LevelToMatrix::Instance;
            Tile tile = grid.TileAt(enemy->object->Position());
            framesInRiver += !grid.CheckIfTileAvailable(tile.row, tile.col, OverObstacleMove::No);
        }
    }
    CHECK(framesInRiver == 0);
}

namespace {
class Challenge : public RunFromMenu {
public:
    void Enter() {
        EnterChallenge(1, 0, [] { return bool(WaveControl::Instance); });
        CHECK(WaveControl::Instance->CurrentWaveIndex == 0);
        CHECK(GameControl::Instance->CoinsCollected == 0);
    }
    // Nobody fights: each enemy either drops dead or gets into the base.
    void PlayToMenu(bool enemiesGetIn) {
        scriptedPlayer.play = [] { return Vector3{}; };
        for (int frame = 0; frame < 4 * 60 * 60; ++frame) {
            scriptedPlayer.AdvanceFrame();
            if (Scenes::ActiveName() == "MenuScene") break;
            highestWave = std::max(highestWave, WaveControl::Instance->CurrentWaveIndex);
            for (auto* enemy : Scenes::FindAll<EnemiesForTowerDefence>()) {
                bool isLast = WaveControl::Instance->CurrentWaveIndex ==
                              WaveControl::Instance->NumberOfWaves();
                TowerMain* base = Scenes::FindFirst<TowerMain>();
                if (enemiesGetIn || (isLast && GameControl::Instance->EnemyDictionary.Size() == 1))
                    enemy->object->SetPosition(base->object->Position() + Vector3{1.4f, 0, 0});
                else
                    enemy->Stats()->CurrentHP = 0;
            }
        }
        GoHome();
    }

    int highestWave = 0;
};
}  // namespace

TEST_CASE_FIXTURE(Challenge,
                  "The base survives one enemy getting in but not six, and each win pays once") {
    int gems = PlayerData.Diamonds, coins = PlayerData.Coins;
    Enter();
    PlayToMenu(false);
    CHECK(highestWave == 6);
    CHECK(PlayerData.Diamonds == gems + 5);
    CHECK(PlayerData.Coins > coins);

    PlayerData.RemainingRevives = 0;
    coins = PlayerData.Coins;
    highestWave = 0;
    Enter();
    PlayerData.RemainingRevives = 0;
    PlayToMenu(true);
    CHECK(highestWave < 6);
    CHECK(PlayerData.Diamonds == gems + 5);
    CHECK(PlayerData.Coins == coins);
    CHECK(Sent("DAILY_CHALLENGE_WON").size() == 1);
}

TEST_CASE_FIXTURE(Challenge,
                  "When the last enemy fells the hero, he wins if revived, and loses otherwise") {
    bool isRevived = false;
    SUBCASE("revived") {
        isRevived = true;
    }
    SUBCASE("not revived") {}
    int gems = PlayerData.Diamonds;
    Enter();
    WaveControl& waves = *WaveControl::Instance;
    scriptedPlayer.play = [] { return Vector3{}; };
    while (GameControl::Instance->EnemyDictionary.IsEmpty()) scriptedPlayer.AdvanceFrame();
    waves.CurrentWaveIndex = waves.NumberOfWaves();
    AdvanceFrames(60);  // the enemies have appeared
    Player::Instance->LastChance = true;
    Player::Instance->Stats()->CurrentHP = 1;
    PlayerData.RemainingRevives = isRevived ? 2 : 0;
    Vector3 door = Scenes::FindFirst<TowerMain>()->DestroyerForEnemy->Position();
    for (auto* enemy : Scenes::FindAll<EnemiesForTowerDefence>()) enemy->object->SetPosition(door);
    AdvanceFrames(5);
    CHECK(Player::Instance->PlayerDied);
    CHECK(GameControl::Instance->EnemyDictionary.IsEmpty());
    while (!EndScreen::EndScreenInstance || !EndScreen::EndScreenInstance->IsInitialized)
        scriptedPlayer.AdvanceFrame();
    CHECK(VictoryScreen::IsOpen() == isRevived);
    GoHome();
    CHECK(PlayerData.Diamonds == gems + (isRevived ? 5 : 0));
}

TEST_CASE_FIXTURE(Challenge, "Pausing doesn't use up the time before the first wave") {
    Enter();
    while (!GameControl::Instance->IsPaused()) scriptedPlayer.AdvanceFrame();
    while (GameControl::Instance->IsPaused()) scriptedPlayer.AdvanceFrame();  // a skill is chosen
    Tap("GameHUD/PauseButton");
    AdvanceFrames(5 * 60);
    Tap("PauseScreen/Elements/Window/Buttons/GoOn");
    AdvanceFrames(4 * 60);
    CHECK(WaveControl::Instance->CurrentWaveIndex == 0);
    AdvanceFrames(60);
    CHECK(WaveControl::Instance->CurrentWaveIndex == 1);
}

TEST_CASE_FIXTURE(Challenge,
                  "Enemies scale with the hero as he arrives, so only skills chosen later help") {
    PlayerData.AcquiredTalents = {
        {{}, 2, Talents::Attack, 9}, {{}, 3, Talents::MaxHP, 9}, {{}, 5, Talents::AttackSpeed, 9}};
    Enter();
    AdvanceFrames(3);
    const PlayerParameters& hero = *Player::Instance->Stats();
    // The hero's damage in the time that a hero without talents needs for one shot.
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
        CHECK(enemy.CollisionDamage == (health + 5) / 6);  // the sixth hit kills him
    }
    auto* gun = Create(TemplateNamed<Tower>("GunTower"), Vector3{5.5f, 0, -3.5f});
    AdvanceFrames(2);
    CHECK(gun->DamagaToDeal == RoundToInt(0.5f * float(hitOfHero())));
}

#include "tests/game/Fight.h"

#include <doctest/doctest.h>

#include "engine/canvas/CanvasGroup.h"
#include "engine/physics/Collider.h"
#include "engine/trees/BehaviourTree.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/PlayerParameters.h"
#include "game/economy/pickups/Heart.h"
#include "game/services/ScreenControl.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/waves/EnemyInstantiation.h"
#include "tests/game/onboarding/StubTutorial.h"

TEST_CASE("Enemies neither move nor can be targeted before the camera has arrived") {
    Fight fight(false);
    AdvanceFrames(5);
    std::vector<Vector3> positions;
    for (EnemyBehavior* enemy : fight.Enemies()) {
        CHECK(enemy->object->tag == "Untagged");
        positions.push_back(enemy->object->Position());
    }
    REQUIRE(positions.size() > 2);
    while (fight.Stage().IsPaused()) AdvanceFrame();
    for (size_t i = 0; i < positions.size(); ++i)
        CHECK(fight.Enemies()[i]->object->Position() == positions[i]);
    AdvanceFrames(120);
    size_t moved = 0;
    for (size_t i = 0; i < positions.size(); ++i) {
        CHECK(fight.Enemies()[i]->object->tag == "Enemy");
        moved += fight.Enemies()[i]->object->Position() != positions[i];
    }
    CHECK(moved == positions.size());
}

TEST_CASE("The stage ends when the last enemy is dead, and pays out a frame later") {
    Fight fight;
    std::vector<EnemyBehavior*> enemies = fight.Enemies();
    for (size_t i = 1; i < enemies.size(); ++i) enemies[i]->Stats()->CurrentHP = 0;
    AdvanceFrame();
    CHECK(fight.Stage().NumberOfEnemies == 1);
    CHECK_FALSE(fight.Stage().IsStageFinished());
    enemies[0]->Stats()->CurrentHP = 0;
    AdvanceFrame();
    CHECK(fight.Stage().IsStageFinished());
    CHECK_FALSE(fight.Stage().EndStageFlag);
    AdvanceFrame();
    CHECK(fight.Stage().EndStageFlag);
}

TEST_CASE("A boss that appears later keeps the level going until his death is reported") {
    Fight fight;
    auto* boss = Create(TemplateNamed<EnemyBehavior>("Beety"), {2, 0, 2});
    boss->object->layer = Parameters::BossLayer;
    boss->HasDeathAnimation = false;  // something else reports his end
    fight.Stage().InitializeLevelParameters();
    AdvanceFrames(2);
    for (EnemyBehavior* enemy : fight.Enemies()) enemy->Stats()->CurrentHP = 0;
    AdvanceFrames(120);
    CHECK(fight.Stage().EnemyDictionary.IsEmpty());
    CHECK_FALSE(fight.Stage().EndStageFlag);
    fight.Stage().BossAlive = false;
    AdvanceFrames(3);
    CHECK(fight.Stage().EndStageFlag);
}

TEST_CASE("A level has the enemies from its record, and the cinematic before it isn't counted") {
    Fight fight;
    int level = SceneControl::CurrentScene;
    GamesparksData::LevelData next;
    next.LevelName = "Arena_Party";
    next.CinematicScene = "GalleryRoom";
    next.EnemyConfiguration = 2;
    SceneControl::LevelsToLoad.insert(SceneControl::LevelsToLoad.begin() + level, next);
    SceneControl::Instance->LoadScene();
    AdvanceFrames(3);
    CHECK(Scenes::ActiveName() == "GalleryRoom");
    CHECK(SceneControl::CurrentScene == level);
    ScreenControl::DefeatOrVictory = true;  // left over from the previous run
    SceneControl::Instance->LoadScene();
    AdvanceFrames(3);
    CHECK(SceneControl::CurrentScene == level + 1);
    CHECK_FALSE(ScreenControl::DefeatOrVictory);
    auto& sets = fight.Stage().EnemyInstantiation->GetEnemyConfiguration();
    REQUIRE(sets[0]._enemyObjects.size() != sets[2]._enemyObjects.size());
    CHECK(fight.Enemies().size() == sets[2]._enemyObjects.size());
    SceneControl::Instance->ReloadScene();
    AdvanceFrames(3);
    CHECK(SceneControl::CurrentScene == level + 1);
}

TEST_CASE("A pause stops movement and burning, and both continue after it") {
    Fight fight;
    PlayerParameters& hero = *fight.Hero().Stats();
    EnemyBehavior* walker = fight.Enemies()[0];
    walker->HasKnockback = false;
    auto distanceWalkedIn = [&](int frames) {
        Vector3 before = walker->object->Position();
        AdvanceFrames(frames);
        return Distance(before, walker->object->Position());
    };
    for (int i = 0; i < 300 && distanceWalkedIn(5) < 0.2f; ++i) {
    }
    hero.DamageControl->AddDamage(std::make_shared<BlazeDamage>(10, 0.5f, 5.0f), nullptr);
    fight.Stage().GamePause = GamePause::YES;
    int health = hero.CurrentHP;
    AdvanceFrame();
    CHECK(distanceWalkedIn(120) == 0);
    CHECK(hero.CurrentHP == health);
    fight.Stage().GamePause = GamePause::NO;
    CHECK(distanceWalkedIn(40) > 0.2f);
    CHECK(hero.CurrentHP == health - 10);
}

TEST_CASE("A hero who stays in contact with an enemy is hurt again and again") {
    Fight fight;
    PlayerParameters& hero = *fight.Hero().Stats();
    std::vector<EnemyBehavior*> enemies = fight.Enemies();
    for (size_t i = 1; i < enemies.size(); ++i) enemies[i]->object->SetActive(false);
    enemies[0]->object->Get<BehaviourTree>()->SetEnabled(false);
    enemies[0]->Stats()->CurrentHP = enemies[0]->Stats()->MaxHealth = 1000000;
    enemies[0]->HasKnockback = false;
    hero.DodgeChance = 0;
    int health = hero.CurrentHP;
    fight.Hero().object->SetPosition(enemies[0]->object->Position());
    AdvanceFrames(300);
    int hits = (health - hero.CurrentHP) / enemies[0]->Stats()->CurrentDamage;
    CHECK(hits >= 4);
    CHECK(hits <= 7);
}

TEST_CASE("Enemies removed alive don't keep the level from ending") {
    Fight fight;
    for (EnemyBehavior* enemy : fight.Enemies()) enemy->object->Destroy();
    AdvanceFrames(4);
    CHECK(fight.Stage().EndStageFlag);
    CHECK(fight.Stage().NumberOfEnemies == 0);
}

TEST_CASE("An enemy dies only once, however often its death is reported") {
    Fight fight;
    int before = fight.Stage().NumberOfEnemies;
    EnemyBehavior* enemy = fight.Enemies()[0];
    enemy->WillDropHeal = true;
    enemy->DoOnDeathRemote();
    enemy->DoOnDeathRemote();
    AdvanceFrames(10);  // its death animation is still playing
    CHECK(enemy->IsDead);
    CHECK(Scenes::FindAll<Heart>().size() == 3);
    CHECK(fight.Stage().NumberOfEnemies == before - 1);
    Scenes::Load("MenuScene");
    AdvanceFrame();
    CHECK(Scenes::FindAll<Heart>().empty());
}

TEST_CASE("A heart heals a fixed amount plus a share of the health, up to the maximum") {
    Fight fight;
    PlayerParameters& stats = *fight.Hero().Stats();
    stats.IsInvincible = true;  // against enemies that come near meanwhile
    struct Case {
        int max, health, expected;
        float strongHeartPercentage, heartHealIncrease;
    };
    for (Case c : {Case{1000, 500, 572, 0, 0}, Case{1000, 990, 1000, 0, 0},
                   Case{1000, 100, 193, 0.2f, 10}}) {
        stats.MaxHealth = c.max;
        stats.CurrentHP = c.health;
        stats.StrongHeartPercentage = c.strongHeartPercentage;
        stats.HeartHealIncrease = c.heartHealIncrease;
        PrefabManager::Instance->InstantiateHeartPrefab({5.5f, 0, 8});
        while (Scenes::FindFirst<Heart>()) AdvanceFrame();
        CHECK(stats.CurrentHP == c.expected);
    }
}

TEST_CASE("Enemies knocked back slide along walls and stay in the arena") {
    Fight fight;
    fight.Hero().Stats()->KnockbackForce = 200;
    EnemyBehavior* enemy = fight.Enemies()[0];
    enemy->object->SetPosition({9, 0, 8});
    fight.Hero().object->SetPosition({8, 0, 7});
    enemy->Knockback();
    AdvanceFrames(3);
    CHECK(enemy->Stats()->Knockback == 0);
    AdvanceFrames(30);
    CHECK(enemy->Stats()->Knockback == 1);
    Vector3 position = enemy->object->Position();
    CHECK(position.x <= 11 - enemy->KnockbackEdgeOffset);
    CHECK(position.z <= 10 - enemy->KnockbackEdgeOffset);
    CHECK(position.x > 9);
}

TEST_CASE("An enemy without health stands still instead of initialising forever") {
    Fight fight;
    auto* enemy = Create(TemplateNamed<EnemyBehavior>("Beety"), {2, 0, 2});
    enemy->Stats()->MaxHealth = 0;
    enemy->Stats()->ID = 0;
    AdvanceFrames(60);
    CHECK(enemy->object->Position() == Vector3{2, 0, 2});
    CHECK_FALSE(enemy->IsDead);
}

TEST_CASE("A dialogue before a fight hides the rest of the UI") {
    Fight fight;
    CanvasGroup& canvas = *ScreenControl::Instance->object->Get<CanvasGroup>();
    SceneObject* talk = Scenes::NewObject("Talk");
    talk->Add<CinematicScene>();
    AdvanceFrame();
    CHECK(canvas.opacity == 0);
    talk->Destroy();
    AdvanceFrame();
    CHECK(canvas.opacity == 1);
}

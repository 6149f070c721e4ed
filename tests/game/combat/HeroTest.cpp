#include <doctest/doctest.h>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/SoundLog.h"
#include "game/GameSettings.h"
#include "game/combat/DamageControl.h"
#include "game/combat/HealthUI.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/PlayerFlash.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Sight.h"
#include "game/combat/Weapon.h"
#include "game/onboarding/HealthBarMentor.h"
#include "game/onboarding/Mentor.h"
#include "game/services/InGameEvents.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/NewBullet.h"
#include "game/skills/SkillControl.h"
#include "tests/game/Fight.h"

static void PutWall(Vector3 place) {
    SceneObject* wall = Scenes::NewObject("Wall");
    wall->layer = Parameters::WallLayer;
    wall->SetPosition(place);
    wall->Add<BoxCollider>();
}

TEST_CASE("The hero targets the closest visible enemy, and hidden ones only if he sees no other") {
    Fight fight;
    Player& hero = fight.Hero();
    std::vector<EnemyBehavior*> enemies = fight.Enemies();
    REQUIRE(enemies.size() > 2);
    hero.object->SetPosition({5.5f, 0, 3});
    for (EnemyBehavior* enemy : enemies) enemy->object->SetPosition({100, 0, 100});
    enemies[0]->object->SetPosition({5.5f, 0, 5});
    enemies[1]->object->SetPosition({9.5f, 0, 3});
    enemies[2]->object->SetPosition({5.5f, 0, 6.5f});  // not hidden by the enemy in front of it
    auto target = [&] {
        hero.ChooseTarget();
        return hero.ClossestEnemy.Get();
    };
    CHECK(target() == enemies[0]->object);
    PutWall({6.1f, 0.5f, 4});  // a shot would graze it
    CHECK(target() == enemies[1]->object);
    enemies[1]->IsHidden = true;
    PutWall({7, 0.5f, 3});
    for (size_t i = 3; i < enemies.size(); ++i) enemies[i]->object->SetActive(false);
    CHECK(target() == enemies[0]->object);
    enemies[2]->object->SetPosition(hero.object->Position());  // in contact with the hero
    CHECK(target() == enemies[2]->object);
    enemies[0]->object->SetActive(false);
    CHECK(target() == enemies[2]->object);
}

// Keeps the enemies away and everyone alive.
static void KeepEnemiesAway(const Fight& fight) {
    fight.Hero().InvincibilityStarActivated = true;
    for (EnemyBehavior* enemy : fight.Enemies()) {
        enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth = 1000000;
        enemy->Stats()->MovementSpeed = 0;
    }
}

TEST_CASE(
    "After a hit, the hero is safe from all damage for a moment, and from contact for longer") {
    Fight fight;
    Player& hero = fight.Hero();
    PlayerParameters& stats = *hero.Stats();
    KeepEnemiesAway(fight);
    hero.InvincibilityStarActivated = false;
    hero.ResistanceTime = 0.25f;
    stats.CurrentHP = stats.MaxHealth = 1000;
    stats.DodgeChance = 0;
    struct Hit {
        int framesLater;
        bool isTouch, counts;
    };
    // Contact hurts again one second after the last contact that did damage.
    const Hit hits[] = {{0, true, true},   {10, true, false}, {1, false, false},
                        {6, false, true},  {17, true, false}, {30, true, true},
                        {17, false, true}, {5, false, false}, {60, true, true}};
    for (const Hit& hit : hits) {
        AdvanceFrames(hit.framesLater);
        int before = stats.CurrentHP;
        hero.OnTakeDamage(std::make_shared<CollisionDamage>(10), nullptr, !hit.isTouch);
        AdvanceFrame();
        CAPTURE(&hit - hits);
        CHECK(before - stats.CurrentHP == (hit.counts ? 10 : 0));
    }
}

TEST_CASE(
    "The hero hits every enemy he sees, even one past a stone's corner or half inside the stone") {
    Fight fight;
    KeepEnemiesAway(fight);
    Player& hero = fight.Hero();
    std::vector<EnemyBehavior*> enemies = fight.Enemies();
    for (size_t i = 1; i < enemies.size(); ++i) enemies[i]->object->SetActive(false);
    EnemyBehavior& enemy = *enemies[0];
    for (Vector3 place : {Vector3{5.5f, 0, 5.5f}, {5.5f, 0, 7.5f}})  // the stone ends at 5
        for (int step = 0; step < 40; ++step) {
            Vector3 from{1.5f + 0.2f * float(step), 0, 3 + 0.02f * float(step)};
            enemy.object->SetPosition(place);
            hero.object->SetPosition(from);
            AdvanceFrame();
            hero.ChooseTarget();
            if (!LookForEnemies(from).Sees(*enemy.object)) continue;
            CAPTURE(place.z);
            CAPTURE(from.x);
            int health = enemy.Stats()->CurrentHP;
            AdvanceFrames(60);
            CHECK(enemy.Stats()->CurrentHP < health);
        }
}

TEST_CASE("The hero turns round to an enemy exactly behind him") {
    Fight fight;
    KeepEnemiesAway(fight);
    Player& hero = fight.Hero();
    std::vector<EnemyBehavior*> enemies = fight.Enemies();
    for (size_t i = 1; i < enemies.size(); ++i) enemies[i]->object->SetActive(false);
    hero.object->SetPosition({5.5f, 0, 3});
    hero.object->SetRotation({});
    enemies[0]->object->SetPosition({5.5f, 0, 0});
    hero.ChooseTarget();
    REQUIRE(hero.ClossestEnemy == enemies[0]->object);
    AdvanceFrames(10);
    CHECK(hero.object->Forward().z < -0.9f);
}

TEST_CASE("The hero fires at a steady rate, reloads while running, and then shoots at the enemy") {
    Fight fight;
    KeepEnemiesAway(fight);
    Player& hero = fight.Hero();
    Weapon& weapon = *hero.WeaponInHand;
    hero.Stats()->AttackSpeed = 2;
    hero.UpdateAttackSpeed();
    AdvanceFrames(60);
    auto shotsIn = [&](int frames) {
        SoundLog::Clear();
        AdvanceFrames(frames);
        return SoundLog::Count(weapon.WeaponSound) / 2;  // each shot plays it twice
    };
    CHECK(shotsIn(300) == 10);
    Input::PostKey(Key::S, true);
    CHECK(shotsIn(60) == 0);
    Input::PostKey(Key::S, false);
    CHECK(shotsIn(3) == 1);  // the body has not turned round yet
    Vector3 toEnemy = hero.ClossestEnemy->Position() - hero.object->Position();
    CHECK(Angle(Scenes::FindAll<NewBullet>().back()->object->Forward(), toEnemy.Flat()) < 3);
}

TEST_CASE("The burst skill repeats a volley once, however often it was taken") {
    Fight fight;
    KeepEnemiesAway(fight);
    Player& hero = fight.Hero();
    hero.Stats()->AttackSpeed = 0.1f;
    hero.UpdateAttackSpeed();
    AdvanceFrames(30);
    for (int i = 0; i < 3; ++i)
        hero.SkillControl->AddSkill(EnumToSkillConverter::ConvertEnumToSkill(
            Ref<PlayerBehavior>(&hero), Skills::BurstMode));
    auto bullets = [] { return Scenes::FindAll<NewBullet>().size(); };
    size_t before = bullets();
    hero.WeaponInHand->Shoot();
    CHECK(GameSettings::NumberOfMultishootBullets == 1);
    std::string volleys = std::to_string(bullets() - before);
    for (int tenth = 0; tenth < 2; ++tenth) {
        AdvanceFrames(6);
        volleys += std::to_string(bullets() - before);
    }
    CHECK(volleys == "122");
}

TEST_CASE("Spikes hurt on entry, and then at regular intervals") {
    Fight fight;
    KeepEnemiesAway(fight);
    Player& hero = fight.Hero();
    PlayerParameters& stats = *hero.Stats();
    hero.InvincibilityStarActivated = false;
    stats.CurrentHP = stats.MaxHealth = 1000;
    stats.SpikeDamageResistanceTimer = stats.SpikeDamageResistanceTimerReset = 0.5f;
    stats.SpikeTriggerDamageTimer = stats.SpikeTriggerDamageTimerReset = 1;
    hero.SpikeDamage = 10;
    SceneObject* spikes = Scenes::NewObject("Spikes");
    spikes->layer = Parameters::SpikesLayer;
    spikes->SetPosition(hero.object->Position());
    spikes->Add<BoxCollider>()->isTrigger = true;
    hero.NumberOfSpikesInTrigger = 1;
    AdvanceFrames(10);
    CHECK(stats.CurrentHP == 990);
    AdvanceFrames(290);
    int after = stats.CurrentHP;
    CHECK(after <= 960);
    CHECK(after >= 940);
    spikes->SetPosition({50, 0, 50});
    AdvanceFrames(120);
    CHECK(hero.NumberOfSpikesInTrigger == 0);
    CHECK(stats.CurrentHP >= after - 10);
}

TEST_CASE("Bloodthirst heals whole points per kill, up to full health") {
    Fight fight;
    PlayerParameters& stats = *fight.Hero().Stats();
    struct {
        float thirst;
        int health, expected;
    } const cases[] = {
        {0, 100, 100}, {0.01f, 100, 102}, {0.01f, 249, 250}, {0.003f, 100, 100}, {0.01f, -5, -5}};
    stats.MaxHealth = 250;
    for (auto& c : cases) {
        stats.BloodthirstPercentage = c.thirst;
        stats.CurrentHP = c.health;
        InGameEvents::OnEnemyDie.Raise(fight.Enemies()[0]);
        CHECK(stats.CurrentHP == c.expected);
    }
}

TEST_CASE("Health bars fade out close to the open gate, and the tutorial's mentor has one too") {
    Fight fight;
    KeepEnemiesAway(fight);
    Ref<SceneObject> gate = Scenes::FindByTag("Gate");
    REQUIRE(gate);
    SceneObject* guide = Scenes::NewObject("Guide");
    auto* mentor = guide->Add<Mentor>();
    mentor->HealthBarPosition = guide;
    mentor->MaxHP = 200;
    mentor->CurrentHP = 50;
    Ref<HealthBarMentor> bar = Create(TemplateNamed<HealthBarMentor>("HealthBarMentor"));
    bar->SetTarget(*guide);
    AdvanceFrames(2);
    CHECK(bar->object->FindChild("Fill")->Get<Image>()->fill == 0.25f);
    CHECK(bar->object->FindChild("Number")->Get<Label>()->GetText() == "50");
    guide->Destroy();
    AdvanceFrames(2);
    CHECK_FALSE(bar);

    struct {
        float before, opacity;
        bool isOpen = true;
    } const cases[] = {{3, 1}, {0.9f, 0.4f}, {0.2f, 0}, {-1, 0}, {0.2f, 1, false}};
    for (auto& c : cases) {
        GameControl::Instance->EndStageFlag = c.isOpen;
        CanvasGroup group;
        FadeNearGate(group, gate, gate->Position() - Vector3{0, 0, c.before}, 0.3f, 1.5f);
        CHECK(group.opacity == doctest::Approx(c.opacity));
    }
}

TEST_CASE("Hiding a health bar always hides its number as well") {
    Fight fight;
    KeepEnemiesAway(fight);
    HealthUI* bar = Scenes::FindFirst<HealthUI>();
    REQUIRE(bar);
    Label* number = bar->GetText()->object->GetInChildren<Label>();
    REQUIRE(number);
    for (int time = 0; time < 2; ++time) {
        AdvanceFrames(2);
        CHECK_FALSE(number->GetText().empty());
        bar->Hide();
        AdvanceFrames(2);
        CHECK(number->GetText().empty());
        bar->Show();
    }
}

TEST_CASE("The pulse of low health returns to the colour of hits after a heal") {
    Fight fight;
    KeepEnemiesAway(fight);
    PlayerParameters& stats = *fight.Hero().Stats();
    Image* tint = PlayerFlash::Instance->object->GetInChildren<Image>(true);
    stats.CurrentHP = stats.MaxHealth / 10;
    AdvanceFrames(10);
    Color low = tint->color;
    PlayerFlash::Instance->Flash(false);
    CHECK(tint->color.g > low.g);
    AdvanceFrames(120);
    CHECK(tint->color.g == low.g);
}

#include <doctest/doctest.h>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/sound/SoundLog.h"
#include "engine/trees/BehaviourTree.h"
#include "game/combat/AreaDamage.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/DamageText.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/PlayerFlash.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Projectile.h"
#include "game/combat/ResistancesFromAttacksComponent.h"
#include "game/stage/PrefabManager.h"
#include "tests/game/Fight.h"

namespace {
// A fight in which only the test deals damage.
struct Duel : Fight {
    Duel() {
        hero.DodgeChance = hero.HeadshotChance = hero.CriticalChance = 0;
        hero.CriticalDamagePercentage = 0.55f;
        hero.AttackSpeed = 0.01f;
        Hero().UpdateAttackSpeed();
        hero.CurrentHP = hero.MaxHealth = 1000;
        Hero().InvincibilityStarActivated = true;
        std::vector<EnemyBehavior*> all = Enemies();
        for (size_t i = 0; i < all.size(); ++i) {
            EnemyParameters& stats = *all[i]->Stats();
            stats.CurrentHP = stats.MaxHealth = 1000;
            all[i]->object->Get<BehaviourTree>()->SetEnabled(false);
            all[i]->object->SetPosition({2 + 3 * float(i), 0, 8});
        }
        enemy = all[0];
        AdvanceFrames(90);  // until all shots in the air have ended
        for (EnemyBehavior* each : all) each->Stats()->CurrentHP = 1000;
    }
    template <class Kind, class... Arguments>
    void Hurt(CharacterBehavior& target, Arguments... arguments) {
        target.CharacterParameters->DamageControl->AddDamage(std::make_shared<Kind>(arguments...),
                                                             nullptr);
    }
    int HealthLost(const EnemyBehavior& of) { return 1000 - of.CharacterParameters->CurrentHP; }

    PlayerParameters& hero = *Hero().Stats();
    EnemyBehavior* enemy = nullptr;
};
}  // namespace

TEST_CASE_FIXTURE(Duel,
                  "A single roll decides between a headshot, a critical hit and a normal hit") {
    struct {
        float headshot, critical;
        int health, layer, lost;
    } const cases[] = {{0, 0, 1000, Parameters::EnemyLayer, 10},
                       {0, 1.1f, 1000, Parameters::EnemyLayer, 15},
                       {1.1f, 0, 1000, Parameters::EnemyLayer, 1000},
                       {1.1f, 1.1f, 900, Parameters::EnemyLayer, 15},
                       {1.1f, 0, 1000, Parameters::BossLayer, 10}};
    enemy->Stats()->MaxHealth = 1000;
    for (auto& c : cases) {
        hero.HeadshotChance = c.headshot;
        hero.CriticalChance = c.critical;
        enemy->object->layer = c.layer;
        enemy->Stats()->CurrentHP = c.health;
        RangedDamage hit(10, Ref<CharacterBehavior>(&Hero()));
        hit.Update(*enemy, nullptr);
        hit.Update(*enemy, nullptr);  // a hit counts only once
        CAPTURE(&c - cases);
        CHECK(c.health - enemy->Stats()->CurrentHP == c.lost);
    }
}

TEST_CASE_FIXTURE(Duel, "The first lethal hit leaves the hero half of his remaining health") {
    Hero().LastChance = false;
    struct {
        int health, damage, left;
    } const hits[] = {{-3, 50, -53}, {100, 99, 1}, {31, 50, 15}, {30, 50, -20}};
    for (auto& hit : hits) {
        hero.CurrentHP = hit.health;
        TrapDamage(hit.damage).Update(Hero(), nullptr);
        CHECK(hero.CurrentHP == hit.left);
    }
    hero.CurrentHP = 1000;
}

TEST_CASE_FIXTURE(Duel, "A downed hero takes no damage, and is no longer burning when he gets up") {
    Hero().InvincibilityStarActivated = false;
    Hurt<BlazeDamage>(Hero(), 5, 0.1f, 20.0f);
    AdvanceFrames(20);
    CHECK(hero.CurrentHP < 1000);
    hero.CurrentHP = 0;
    AdvanceFrames(2);
    REQUIRE(Hero().PlayerDied);
    int left = hero.CurrentHP;
    SoundLog::Clear();
    Hero().OnTakeDamage(std::make_shared<RangedDamage>(50, enemy), enemy, true);
    Hurt<TrapDamage>(Hero(), 5);
    AdvanceFrames(20);
    CHECK(hero.CurrentHP == left);
    CHECK(SoundLog::Count("Player_recieveDamage") == 0);
    Hero().PlayerDied = false;
    hero.CurrentHP = 1000;
    AdvanceFrames(20);
    CHECK(hero.CurrentHP == 1000);
}

TEST_CASE_FIXTURE(Duel,
                  "The hero can dodge shots but not spikes, and a dodged hit has no effects") {
    const CanvasGroup& tint = *PlayerFlash::Instance->object->Get<CanvasGroup>();
    hero.DodgeChance = 1.1f;
    hero.CurrentHP = 400;
    Hero().LastChance = false;
    Hero().InvincibilityStarActivated = false;
    Hero().OnTakeDamage(std::make_shared<RangedDamage>(500, enemy), enemy, true);
    AdvanceFrame();
    CHECK(hero.CurrentHP == 400);
    CHECK_FALSE(Hero().LastChance);  // only used up by a hit that lands
    CHECK(tint.opacity == 0);
    CHECK(SoundLog::Count("Player_recieveDamage") == 0);
    Hurt<TrapDamage>(Hero(), 5);
    AdvanceFrame();
    CHECK(hero.CurrentHP == 395);
    CHECK(tint.opacity > 0);
}

TEST_CASE_FIXTURE(Duel,
                  "A projectile deals the damage its owner had at launch, or ends at a wall") {
    Hero().InvincibilityStarActivated = false;
    auto launch = [&](Vector3 place) {
        SceneObject* object = Scenes::NewObject("Stone");
        object->SetPosition(place);
        object->Add<SphereCollider>()->isTrigger = true;
        object->Add<Body>()->isKinematic = true;
        auto* stone = object->Add<Projectile>();
        stone->SetOwner(Ref<CharacterBehavior>(enemy));
        return Ref(stone);
    };
    enemy->Stats()->CurrentDamage = 40;
    Ref<Projectile> stone = launch(Hero().object->Position() + Vector3{0, 0.5f, 0});
    enemy->Stats()->CurrentDamage = 70;
    AdvanceFrames(3);
    CHECK(hero.CurrentHP == 960);
    CHECK_FALSE(stone);
    stone = launch({5.5f, 0.5f, -4});
    AdvanceFrames(3);
    CHECK(stone);
    stone->object->SetPosition({-0.4f, 0.5f, -4});
    AdvanceFrames(3);
    CHECK_FALSE(stone);
}

TEST_CASE("Resistance reduces every kind of damage by a rounded fraction, but never to zero") {
    struct Case {
        int amount;
        float part;
        int hit, tick;
    };
    for (Case c : {Case{5, 0.5f, 3, 2}, Case{10, 0.25f, 8, 8}, Case{10, 0.33f, 7, 7},
                   Case{1, 0.9f, 1, 1}, Case{10, 1, 1, 1}}) {
        TrapDamage hit(c.amount);
        hit.Reduce(c.part);
        CHECK(hit.Amount == c.hit);
        PoisonDamage poison(c.amount, 1, 1);
        poison.Reduce(c.part);
        CHECK(poison.DamagePerTick == c.tick);
        BlazeDamage blaze(c.amount, 1, 1);
        blaze.Reduce(c.part);
        CHECK(blaze.DamagePerTick == c.hit);
    }
}

TEST_CASE_FIXTURE(Duel,
                  "Damage over time runs to its end; a second dose of its kind only restarts it") {
    Hurt<PoisonDamage>(*enemy, 12, 0.5f, 5.0f);
    AdvanceFrames(310);
    CHECK(HealthLost(*enemy) == 120);
    CHECK_FALSE(enemy->Stats()->DamageControl->ContainsDamage<PoisonDamage>());

    Hurt<PoisonDamage>(*enemy, 12, 0.5f, 2.0f);
    Hurt<BlazeDamage>(*enemy, 1, 0.5f, 1.0f);  // runs in parallel
    AdvanceFrames(65);
    Hurt<PoisonDamage>(*enemy, 500, 0.1f, 9.0f);
    AdvanceFrames(240);
    CHECK(HealthLost(*enemy) == 120 + 6 * 12 + 2);
}

TEST_CASE_FIXTURE(Duel,
                  "Frost slows the hero, always wears off, and cannot slow him again at once") {
    struct {
        float duration, slowDuration;
        bool isCleared;
        int slowFrames;
    } const cases[] = {{4, 1, false, 60}, {1, 9, false, 60}, {4, 4, true, 10}};
    hero.FrostResistanceTimer = hero.FrostResistanceTimerReset = 0.5f;
    hero.MovementSpeed = 4;
    for (auto& c : cases) {
        Hurt<FrostDamage>(Hero(), c.duration, 1, 0.5f, c.slowDuration, 25.0f);
        AdvanceFrames(5);
        CHECK(hero.MovementSpeed == doctest::Approx(3));
        AdvanceFrames(c.slowFrames - 10);
        CHECK(hero.MovementSpeed == doctest::Approx(3));
        if (c.isCleared) hero.DamageControl->ClearAllDamages();
        AdvanceFrames(10);
        CAPTURE(&c - cases);
        CHECK(hero.MovementSpeed == doctest::Approx(4));
        hero.DamageControl->ClearAllDamages();
        Hurt<FrostDamage>(Hero(), 0.1f, 1, 0.1f, 1.0f, 25.0f);
        AdvanceFrames(10);
        CHECK(hero.MovementSpeed == doctest::Approx(4));
        AdvanceFrames(20);
    }
}

TEST_CASE_FIXTURE(Duel, "A slowed enemy regains its speed, and then resists slowing for a while") {
    EnemyParameters& stats = *enemy->Stats();
    stats.MovementSpeed = 5;
    stats.SlowResistanceTimer = 1;
    Hurt<SlowDamage>(*enemy, 0.3f, 1.0f, 0.5f, 2);
    AdvanceFrames(30);
    Hurt<SlowDamage>(*enemy, 0.9f, 9.0f, 0.1f, 50);
    AdvanceFrames(25);
    CHECK(stats.MovementSpeed == doctest::Approx(3.5f));
    AdvanceFrames(10);
    CHECK(stats.MovementSpeed == 5);
    Hurt<SlowDamage>(*enemy, 0.3f, 1.0f, 0.5f, 2);
    AdvanceFrames(5);
    CHECK(stats.MovementSpeed == 5);
    CHECK(HealthLost(*enemy) == 4);
}

TEST_CASE_FIXTURE(Duel, "An enemy slowed in a dash does not go on as fast once the slow is over") {
    EnemyParameters& stats = *enemy->Stats();
    stats.MovementSpeed = 11;
    Hurt<SlowDamage>(*enemy, 0.3f, 1.0f, 0.5f, 2);
    AdvanceFrames(30);
    stats.MovementSpeed = 4;  // the dash has ended
    AdvanceFrames(60);
    CHECK(stats.MovementSpeed == 4);
}

TEST_CASE_FIXTURE(Duel,
                  "Poisoned shots deal their impact damage only once while the poison lasts") {
    for (int i = 0; i < 3; ++i) {
        Hurt<RangedPoisonDamage>(*enemy, 100, 5, 0.5f, 2.0f);
        AdvanceFrames(5);
    }
    CHECK(HealthLost(*enemy) == 100);
    AdvanceFrames(150);
    CHECK(HealthLost(*enemy) == 100 + 4 * 5);
    Hurt<RangedPoisonDamage>(*enemy, 100, 5, 0.5f, 2.0f);
    AdvanceFrame();
    CHECK(HealthLost(*enemy) == 220);
}

TEST_CASE_FIXTURE(Duel, "Damage over time shows a single effect, which disappears when it ends") {
    using Made = std::shared_ptr<Damage>;
    struct {
        std::string effect;
        Made (*make)();
    } const cases[] = {// poison and fire expire twice as fast while their effects are visible
                       {"ToxicDamagePlayer", [] { return Made(new PoisonDamage(1, 0.5f, 4)); }},
                       {"BlazeDamageEffect", [] { return Made(new BlazeDamage(1, 0.5f, 4)); }},
                       {"SlowEffect", [] { return Made(new FrostDamage(2, 1, 0.5f, 1, 25)); }}};
    for (auto& c : cases) {
        auto applyDamage = [&] {
            Made damage = c.make();
            damage->ApplyDamageEffect(*Hero().object);
            hero.DamageControl->AddDamage(damage, nullptr);
            AdvanceFrame();
        };
        auto count = [&] {
            auto& parts = Hero().object->Children();
            return std::count_if(parts.begin(), parts.end(), [&](SceneObject* part) {
                return part->name.starts_with(c.effect);
            });
        };
        CAPTURE(c.effect);
        applyDamage();
        applyDamage();
        AdvanceFrames(100);
        CHECK(count() == 1);
        AdvanceFrames(40);
        CHECK(count() == 0);
        applyDamage();
        CHECK(count() == 1);
        hero.DamageControl->ClearAllDamages();
        AdvanceFrames(3);
        CHECK(count() == 0);
    }
}

TEST_CASE_FIXTURE(Duel, "A frozen enemy stops for two seconds and cannot be frozen again at once") {
    EnemyParameters& stats = *enemy->Stats();
    Hurt<FreezeDamage>(*enemy, 2.0f);
    AdvanceFrames(60);
    Hurt<FreezeDamage>(*enemy, 2.0f);
    AdvanceFrames(50);
    CHECK(stats.State == CharacterState::Stun);
    AdvanceFrames(15);
    CHECK(stats.State != CharacterState::Stun);
    Hurt<FreezeDamage>(*enemy, 2.0f);
    AdvanceFrames(2);
    CHECK(stats.State != CharacterState::Stun);
}

TEST_CASE_FIXTURE(Duel, "Blasts hurt nearby enemies, but not the one at their centre") {
    std::vector<EnemyBehavior*> all = Enemies();  // three metres apart
    REQUIRE(all.size() > 2);
    auto lost = [&] {
        return std::vector{HealthLost(*all[0]), HealthLost(*all[1]), HealthLost(*all[2])};
    };
    Hurt<BoltDamage>(*enemy, 10, 5.0f);
    AdvanceFrame();
    CHECK(lost() == std::vector{0, 10, 0});
    Hurt<DeathBombDamage>(*enemy, 15, 5.0f);
    AdvanceFrames(30);
    CHECK(lost() == std::vector{0, 25, 0});
    // An enemy that joins in this very frame does not shield the others.
    Create(TemplateNamed<EnemyBehavior>("Beety"), {2, 0, 9});
    Stage().InitializeLevelParameters();
    AOERangedDamage blast(7, 7, Ref<CharacterBehavior>(&Hero()));
    blast.Update(*enemy, nullptr);
    CHECK(lost() == std::vector{7, 27, 2});
}

TEST_CASE_FIXTURE(Duel, "A hit on a part of a body damages the whole body") {
    EnemyBehavior& part = *Enemies()[1];
    auto* armour = part.object->Add<ProxyDamageControl>();
    armour->SetMainDamageControl(enemy->Stats()->DamageControl);
    armour->AddDamage(std::make_shared<TrapDamage>(10), nullptr);
    AdvanceFrames(2);
    CHECK(HealthLost(*enemy) == 10);
    CHECK(HealthLost(part) == 0);
}

TEST_CASE_FIXTURE(Duel, "A pause swallows damage, and remote damage can never heal") {
    Stage().GamePause = GamePause::YES;
    Hurt<TrapDamage>(*enemy, 10);
    Stage().GamePause = GamePause::NO;
    AdvanceFrames(2);
    CHECK(HealthLost(*enemy) == 0);
    enemy->Stats()->DamageControl->DealDamage(-50, false);
    CHECK(HealthLost(*enemy) == 0);
    enemy->Stats()->DamageControl->DealDamage(50, false);
    CHECK(HealthLost(*enemy) == 50);
}

TEST_CASE_FIXTURE(Duel, "A resistance reduces damage to the hero from that source and no other") {
    auto* resistances = Hero().object->Get<ResistancesFromAttacksComponent>();
    for (auto [type, lost] : {std::pair{DamageType::OBSTACLES, 35}, {DamageType::FIRE, 50}}) {
        resistances->Resistances = {{type, 30}};
        hero.MaxHealth = hero.CurrentHP = 1000;
        Hurt<TrapDamage>(Hero(), 50);
        AdvanceFrames(2);
        CHECK(1000 - hero.CurrentHP == lost);
    }
}

TEST_CASE_FIXTURE(Duel, "The damage number of a lethal hit stays where the enemy was") {
    enemy->object->SetPosition({5.5f, 0, 3});
    AdvanceFrame();
    DamageText* number =
        PrefabManager::Instance->InstantiateDamageText(*enemy, Vector3::One(), {}, "-15");
    REQUIRE(number);
    enemy->object->Destroy();
    AdvanceFrames(3);
    CHECK(std::abs(Rect::Of(*number->object)->Offset().x - 540) < 70);
}

TEST_CASE_FIXTURE(Duel,
                  "Hits within half a second add up to one number, shown in the largest size") {
    auto hit = [&](float size, const char* text) {
        return PrefabManager::Instance->InstantiateDamageText(*enemy, Vector3::One() * size, {},
                                                              text);
    };
    DamageText* sum = hit(0.5f, "-15");
    AdvanceFrames(20);
    CHECK(hit(1, "-293") == sum);
    CHECK(hit(0.5f, "-2") == sum);
    CHECK(hit(1, "HEADSHOT") != sum);
    CHECK(sum->Text->GetText() == "-310");
    CHECK(sum->object->LocalScale().x == 1);
    AdvanceFrames(15);
    CHECK(hit(1, "-1") != sum);
}

TEST_CASE_FIXTURE(Duel, "Two floating words that appear at once do not overlap") {
    for (int volley = 0; volley < 20; ++volley) {
        Vector2 places[2];
        DamageText* numbers[2];
        for (DamageText*& number : numbers)
            number =
                PrefabManager::Instance->InstantiateDamageText(*enemy, Vector3::One(), {}, "DODGE");
        AdvanceFrames(2);
        for (int i = 0; i < 2; ++i) places[i] = Rect::Of(*numbers[i]->object)->Offset();
        Vector2 apart = places[1] - places[0], size = numbers[0]->Text->TextSize();
        CHECK((std::abs(apart.x) >= size.x || std::abs(apart.y) >= size.y * 0.7f));
        AdvanceFrames(60);
    }
}

TEST_CASE_FIXTURE(Duel, "Floating text above a character next to a wall stays on the screen") {
    for (float x : {0.5f, 10.5f}) {
        Hero().object->SetPosition({x, 0, -5});
        AdvanceFrame();
        DamageText* words = PrefabManager::Instance->InstantiateMaxHPText(Hero(), Vector3::One(),
                                                                          {}, "MaxHP+ 2000");
        REQUIRE(words);
        AdvanceFrames(2);
        float middle = Rect::Of(*words->object)->Offset().x, half = words->Text->TextSize().x / 2;
        CHECK(middle - half > 0);
        CHECK(middle + half < 1080);
    }
}

TEST_CASE_FIXTURE(Duel,
                  "Floating text from a partner's client must be short, and soon disappears") {
    auto write = [&](const std::string& text) {
        Call(*enemy, "ShowText", {"", Vector3::One(), 1.0f, 0.0f, 0.0f, 1.0f, text, 1e9f});
        AdvanceFrame();
        return Scenes::FindFirst<DamageText>() != nullptr;
    };
    CHECK_FALSE(write("<size=400>I am here"));
    CHECK_FALSE(write(std::string(3000, 'W')));
    CHECK(write("DODGE"));
    AdvanceFrames(5 * 60);
    CHECK_FALSE(Scenes::FindFirst<DamageText>());
}

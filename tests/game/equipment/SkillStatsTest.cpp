// Items that give the hero a skill or improve one.
#include <doctest/doctest.h>

#include "engine/sound/SoundLog.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/ResistancesFromAttacksComponent.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/items/ItemController.h"
#include "game/items/ItemManager.h"
#include "game/items/Stats.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/services/LocalizationController.h"
#include "game/skills/BulletSkills.h"
#include "game/skills/CloseCombatSkills.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/PartnerSkills.h"
#include "game/skills/ReturnFire.h"
#include "game/skills/SkillControl.h"
#include "game/skills/perks/BlastStepsPerk.h"
#include "game/skills/perks/InvincibilityStarPerk.h"
#include "game/skills/perks/OffencePerk.h"
#include "game/skills/perks/ShieldGuardPerk.h"
#include "tests/TestLog.h"
#include "tests/game/Room.h"
#include "tests/game/SignedInRoom.h"
#include "tests/game/multiplayer/SharedRun.h"
#include "tests/game/multiplayer/Together.h"

namespace {
struct Fitting : Room {
    Fitting() {
        GamesparksAuthenticationManager::GamesparksInitialized = true;
        GamesparksData::SkillDataGS[SkillsID::AdrenalineID].SkillData.Radius = 3;
    }
    static std::shared_ptr<EquipableItem> Make(std::vector<const char*> methods,
                                               ItemEquipmentType slot = {}) {
        auto item = std::make_shared<EquipableItem>();
        item->itemEquipmentType = slot;
        for (const char* method : methods)
            item->itemStats.push_back({.selClass = "SkillStat", .selMethod = method});
        return item;
    }
    // Bypasses the menu's list of worn items.
    void PutOn(const std::shared_ptr<EquipableItem>& item) const {
        wearer.ItemController::EquipItem(item);
    }
    void TakeOff(const std::shared_ptr<EquipableItem>& item) const {
        wearer.ItemController::UnequipItem(item);
    }
    // Adds a skill that the hero's base values already include.
    void Learn(Skills skill) const {
        skills.AddSkill(skill);
        wearer.InitializeBasePlayerParameters();
    }
    int Count(Skills kind) const {
        return int(std::ranges::count(skills.GetAllSkills(), kind, &Skill::SkillEnum));
    }

    SkillControl& skills = *Hero().SkillControl;
    ItemController& wearer = *Hero().object->Get<ItemController>();
};

struct Improvement {
    const char *selMethod, *text;
    Skills skill;
    float (*strength)(const Fitting& hero);
    double without, with;
};
}  // namespace

template <class Kind>
static Kind& First(const Fitting& hero) {
    return dynamic_cast<Kind&>(*hero.skills.GetAllSkills().front());
}
template <class Kind, auto Field>
static float Of(const Fitting& hero) {
    return float(First<Kind>(hero).*Field);
}
template <class Perk, auto Field>
static float OfPerk(const Fitting& hero) {
    return First<CloseCombatSkill>(hero).Perk->Get<Perk>()->*Field;
}
template <auto Field>
static float OfHero(const Fitting& hero) {
    return hero.Hero().Stats()->*Field;
}

TEST_CASE("An item improves a skill once, whichever of the two comes first") {
    using enum Skills;
    using P = PlayerParameters;
    constexpr auto better = &Shockwaves::ImproveDamagePercentage;
    constexpr auto stronger = &OffencePerk::ImproveDamagePercentage;
    const Improvement improvements[] = {
        {"InvincibilityShield", "Better skill: force field", ForceField,
         OfPerk<InvincibilityStarPerk, &InvincibilityStarPerk::Duration>, 2, 3},
        {"DiagonalBullet", "Better skill: spray and pray", SprayAndPray,
         [](const Fitting& hero) { return float(hero.skills.DiagonalBulletCount); }, 1, 2},
        {"Shockwave", "Better skill: frost shockwave", SlowShockwave,
         Of<Shockwaves, &Shockwaves::Radius>, 4, 4.8},
        {"ShockwaveFire", "Better skill: flame shockwave", FlameShockwave,
         Of<Shockwaves, &Shockwaves::Radius>, 4, 4.8},
        {"AllShockwaves", "Improves Elementals shockwaves", FlameShockwave, Of<Shockwaves, better>,
         0, 0.3},
        {"AllShockwaves", "Improves Elementals shockwaves", SlowShockwave, Of<Shockwaves, better>,
         0, 0.3},
        {"AllShockwaves", "Improves Elementals shockwaves", ToxicShockwave, Of<Shockwaves, better>,
         0, 0.3},
        {"AllOrbs", "Improves Elementals orbs", FlameOrbs, OfPerk<OffencePerk, stronger>, 0, 0.3},
        {"AllOrbs", "Improves Elementals orbs", FrostOrbs, OfPerk<OffencePerk, stronger>, 0, 0.3},
        {"AllOrbs", "Improves Elementals orbs", ToxicOrbs, OfPerk<OffencePerk, stronger>, 0, 0.3},
        {"ReturnFire", "Better skill: return fire", Skills::ReturnFire,
         Of<::ReturnFire, &::ReturnFire::ImproveDamagePercentage>, 0, 0.2},
        {"FireBullet", "Better skill: flame bullets", FlameBullet,
         Of<BlazeSkill, &BlazeSkill::DamageImprovement>, 0, 10},
        {"Critical", "Improve Critical skill", CriticalHitMajor, OfHero<&P::CriticalChance>, 0.15,
         0.18},
        {"Critical", "Improve Critical skill", CriticalHitMinor, OfHero<&P::CriticalChance>, 0.1,
         0.115},
        {"Headshot", "Better skill: headshot", Headshot, OfHero<&P::HeadshotChance>, 0.125, 0.175},
        {"Bloodthirst", "Better skill: lifesteal", Lifesteal, OfHero<&P::BloodthirstPercentage>,
         0.015, 0.025},
        {"Adrenaline", "Better skill: adrenaline", Skills::Adrenaline,
         Of<::Adrenaline, &ActivatedOnDistance::DistanceForActivation>, 3, 3.6},
        {"KillingSteps", "Better skill: blast steps", BlastSteps,
         OfPerk<BlastStepsPerk, &BlastStepsPerk::MineLifetime>, 5, 6},
    };
    for (const Improvement& improvement : improvements) {
        std::string method = Text("ImproveSkill_", improvement.selMethod);
        CAPTURE(method);
        auto item = Fitting::Make({method.c_str()});
        {
            Fitting hero;
            item->InitStatInfos();
            CHECK(item->itemStats[0].desc == improvement.text);
            hero.PutOn(item);
            hero.skills.AddSkill(improvement.skill);
            CHECK(improvement.strength(hero) == doctest::Approx(improvement.with));
        }
        Fitting hero;
        item = Fitting::Make({method.c_str()});
        hero.Learn(improvement.skill);
        for (int i = 0; i < 2; ++i) {
            CHECK(improvement.strength(hero) == doctest::Approx(improvement.without));
            hero.PutOn(item);
            bool isSpent = i > 0 && improvement.skill >= CriticalHitMajor &&
                           improvement.skill <= CriticalHitMinor;  // these improve only once
            CHECK(improvement.strength(hero) ==
                  doctest::Approx(isSpent ? improvement.without : improvement.with));
            hero.TakeOff(item);
        }
        CHECK(improvement.strength(hero) == doctest::Approx(improvement.without));
    }
}

TEST_CASE("An item gives its skill for as long as it is worn") {
    using enum Skills;
    struct {
        const char *selMethod, *text;
        Skills skill;
    } const gifts[] = {
        {"DoubleBarrel", "Skill: double barrel", DoubleBarrel},
        {"Ricochet", "Adds Ricochet skill", Ricochet},
        {"Mulitshot", "Skill: burst mode", BurstMode},
        {"DiagonalBullet", "Skill: spray and pray", SprayAndPray},
        {"InvincibilityStar", "Skill: force field", ForceField},
        {"Shield", "Skill: shield", Shield},
        {"Dodge", "Add Dodge skill", Dodge},
        {"Bloodthirst", "Skill: lifesteal", Lifesteal},
        {"FireBullet", "Skill: flame bullets", FlameBullet},
        {"Critical", "Skill: critical hit", CriticalHitMajor},
        {"LightningCoop", "Skill: lightning", Skills::Lightning},
        {"Adrenalin", "Skill: adrenaline", Skills::Adrenaline},
    };
    Fitting hero;
    hero.Run(0.5f);
    auto countObjects = [] { return Scenes::FindAll<Component>().size(); };
    for (auto& gift : gifts) {
        std::string method = Text("AddSkill_", gift.selMethod);
        CAPTURE(method);
        auto item = Fitting::Make({method.c_str()});
        item->InitStatInfos();
        CHECK(item->itemStats[0].desc == gift.text);
        CHECK(hero.skills.GetAllSkills().empty());
        int damage = hero.Hero().Stats()->CurrentDamage;
        size_t objects = countObjects();
        for (int i = 0; i < 2; ++i) {
            hero.PutOn(item);
            CHECK(hero.Count(gift.skill) == 1);
            AdvanceFrame();
            hero.TakeOff(item);
            AdvanceFrame();
        }
        CHECK(hero.skills.GetAllSkills().empty());
        CHECK(hero.skills.GetWeaponSkills().size() == 1);
        CHECK(hero.skills.FrontBulletCount + hero.skills.DiagonalBulletCount == 0);
        CHECK(hero.Hero().Stats()->CurrentDamage == damage);
        CHECK(countObjects() == objects);
    }
}

TEST_CASE("A skill that an item gives is improved once by each item that improves it") {
    constexpr auto Boots = ItemEquipmentType::LEGS;
    auto gives = "AddSkill_DiagonalBullet", improves = "ImproveSkill_DiagonalBullet";
    for (std::vector<const char*> lines : {std::vector{gives, improves}, {improves, gives}}) {
        Fitting hero;
        auto cap = Fitting::Make(lines), boots = Fitting::Make({improves}, Boots);
        const int& pairs = hero.skills.DiagonalBulletCount;
        for (int i = 0; i < 2; ++i) {
            hero.PutOn(cap);
            CHECK(pairs == 2);
            hero.PutOn(boots);  // also applies the cap's stats again
            CHECK(pairs == 3);
            hero.TakeOff(cap);
            CHECK(pairs == 0);
            hero.TakeOff(boots);
        }
        hero.skills.AddSkill(Skills::SprayAndPray);
        CHECK(pairs == 1);
    }
}

TEST_CASE("An extended force field lasts longer every time") {
    Fitting hero;
    EnemyBehavior* enemy = hero.Put("Beety", {1.5f, 0, 8}, false);
    enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth = 1000000;
    JoinFight(*enemy);
    hero.PutOn(Fitting::Make({"ImproveSkill_InvincibilityShield"}));
    hero.skills.AddSkill(Skills::ForceField);
    AdvanceFrame();
    auto isOn = [&] { return hero.Hero().InvincibilityStarActivated; };
    for (int time = 0; time < 2; ++time) {
        CHECK(hero.RunUntil([&] { return !isOn(); }) == doctest::Approx(3).epsilon(0.02));
        CHECK(hero.RunUntil(isOn) == doctest::Approx(10).epsilon(0.02));
    }
}

TEST_CASE("Gloves that raise the attack speed take effect immediately") {
    Fitting hero;
    EnemyBehavior* enemy = hero.Put("Beety", {1.5f, 0, 8}, false);
    enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth = 1000000;
    JoinFight(*enemy);
    auto countShots = [&] {
        SoundLog::Clear();
        hero.Run(4);
        return SoundLog::Count("Hero_Shoot");
    };
    int before = countShots();
    auto gloves = std::make_shared<EquipableItem>();
    gloves->itemStats = {
        {.val = 100, .selClass = "AttackSpeed", .selMethod = "IncreaseStatByPercentage"}};
    hero.PutOn(gloves);
    CHECK(before > 4);
    CHECK(countShots() > before * 3 / 2);
}

TEST_CASE("Removing a skill a second time does not remove its bullets again") {
    Fitting hero;
    auto skill = hero.skills.AddSkill(Skills::DoubleBarrel);
    hero.skills.RemoveSkill(*skill);
    hero.skills.FrontBulletCount = 2;
    hero.skills.RemoveSkill(*skill);
    CHECK(hero.skills.FrontBulletCount == 2);
}

TEST_CASE("A stat whose skill does not exist yet has a description, but logs an error when worn") {
    for (const char* method :
         {"ImproveSkill_Slow", "ImproveSkill_RadioWaves", "ImproveSkill_HealingSteps",
          "AddSkill_6Shields", "AddSkill_DamageAura", "AddSkill_SplitHp", "AddSkill_FocusFire"}) {
        Fitting hero;
        auto item = Fitting::Make({method});
        TestLog log;
        item->InitStatInfos();
        CHECK(log.lines.empty());
        CHECK(item->itemStats[0].desc.find("kill: ") != std::string::npos);
        hero.PutOn(item);
        REQUIRE(log.lines.size() == 1);
        CHECK(log.lines[0].ends_with(Text(method, ": Not implemented")));
        CHECK(item->RemoveItemActions.empty());
    }
}

static std::string ErrorsOf(const std::function<void()>& doIt) {
    std::string errors;
    int listener = AddLogListener([&](LogLevel level, const std::string& line) {
        if (level >= LogLevel::Warning) errors += line + "\n";
    });
    doIt();
    RemoveLogListener(listener);
    return errors;
}

// Fills all six slots with items of the highest rarity.
static void EquipLegendaries() {
    GamesparksData::UserData& player = GamesparksData::PlayerData;
    player.MapProgress.Chapter = 4;  // where all skills are offered
    player.Inventory.clear();
    player.Loadout.clear();
    for (int slot = 0; slot < 6; ++slot) {
        player.Loadout.push_back(Text("worn", slot));
        player.Inventory.push_back(
            {113 + 100 * slot, player.Loadout.back(), 3, ItemEquipmentType(slot)});
    }
    REQUIRE(ItemManager::Instance->GetSavedItems());
}

TEST_CASE("Worn items give the hero the same stats and skills in each level of a run") {
    using enum Skills;
    std::string errors = ErrorsOf([] {
        SignedInRoom run({"Arena_Start", "Arena_Start", "Arena_Start"}, "Hero", {},
                         EquipLegendaries);
        auto describeHero = [] {
            std::string hero = WriteRecord(*SignedInRoom::Hero().Stats()).Write();
            for (auto& skill : SignedInRoom::Hero().SkillControl->GetAllSkills())
                hero += Text(" ", NameOf(skill->SkillEnum));
            return hero;
        };
        const PlayerParameters& stats = *run.Hero().Stats();
        CHECK(stats.MaxHealth == 600 + 300 + 440);
        CHECK(stats.BaseHP == stats.MaxHealth);  // hearts heal a fraction of this
        CHECK(stats.CriticalChance == doctest::Approx(0.05 + 0.1 * 1.3 + 0.03));
        CHECK(stats.BloodthirstPercentage == doctest::Approx(0.015 + 0.01));
        for (const SkillToIcon& offer : EnumToSkillConverter::Instance->LevelUpSkills)
            for (Skills own : {DoubleBarrel, Lifesteal, Shield, Dodge})
                CHECK(offer.SkillEnum != own);
        std::string first = describeHero();
        CHECK(first.ends_with(" CriticalHitMajor DoubleBarrel Lifesteal Shield Dodge Ricochet"));
        for (int level = 2; level <= 3; ++level) {
            SceneControl::Instance->LoadScene();
            AdvanceFrames(30);
            CHECK(SceneControl::CurrentScene == level);
            CHECK(describeHero() == first);
            CHECK(Scenes::FindAll<ShieldGuardPerk>().size() == 1);
        }
    });
    CHECK(errors == "");
}

TEST_CASE("The partner is told which skills and attack speed the hero's items give him") {
    SharedRun run;
    run.FinishLoading();
    auto gloves = Fitting::Make({"AddSkill_Mulitshot"}, ItemEquipmentType::HANDS);
    gloves->itemLevel = 2;
    gloves->itemStats.push_back({.increaseValue = 51,  // when signed out, the base value is -1
                                 .selClass = "AttackSpeed",
                                 .selMethod = "IncreaseStatByPercentage"});
    Scenes::NewObject("Items")->Add<ItemManager>()->equippedItems = {gloves};
    Player* hero = Create(TemplateNamed<Player>("Hero"));
    hero->photonView->SetViewID(7);
    hero->Stats()->AttackSpeed = 2;
    run.Run();
    std::string last, skill;
    for (const std::string& line : run.TakePartnerMessages()) {
        if (line.find("SendAttackSpeed") != line.npos) last = line;
        if (line.find("SendSkillEnum") != line.npos) skill = line;
    }
    CHECK(last.find("[f2.55") != last.npos);  // the burst slows it down, the gloves speed it up
    CHECK(skill.find(Text("[", int(Skills::BurstMode), " 0 0 0 0 ]")) != skill.npos);
}

TEST_CASE("Both players see the skills that the other one's items give") {
    Together::Plan plan{{"Jungle_Clearing"}, {"Beety"}, 6};
    plan.turn = [](Together::Turn& turn) {
        if (turn.frame == 1)
            ItemManager::Instance->equippedItems = {
                Fitting::Make({turn.player == 0 ? "AddSkill_Shield" : "AddSkill_FireBullet"})};
        auto* partner = Scenes::FindFirst<FakePlayer>();
        if (turn.frame == 200 && partner)
            for (auto& skill : partner->SkillControl->GetAllSkills())
                turn.report += NameOf(skill->SkillEnum);
    };
    Together run(plan);
    CHECK(run.HistoryOf(0) == "Jungle_Clearing FlameBullet ");
    CHECK(run.HistoryOf(1) == "Jungle_Clearing Shield ");
}

TEST_CASE_FIXTURE(SignedInRoom,
                  "Every item in the catalogue can be worn, and has its own icon and texts") {
    ItemController& wearer = *Hero().object->Get<ItemController>();
    std::map<std::string, std::string> owners;  // by icon or text; rarities of an item share them
    auto isOwn = [&](const std::string& shown, const Item& item) {
        return owners.try_emplace(shown, item.LocalizationID).first->second == item.LocalizationID;
    };
    for (auto& [id, kind] : GamesparksData::ItemDataGS) {
        CAPTURE(id);
        CHECK(kind->GetIcon().Size().x > 0);
        CHECK(isOwn(kind->GetIcon().name, *kind));
        CHECK(isOwn(kind->_name, *kind));
        CHECK(isOwn(LocalizationController::GetSingleText(
                        Text("Item_", kind->LocalizationID, "_Description")),
                    *kind));
        auto item = std::dynamic_pointer_cast<EquipableItem>(kind->GetCopy());
        if (!item) continue;
        CHECK(ErrorsOf([&] {
                  for (ItemStatStruct& stat : item->itemStats)
                      CallStat(stat, item.get(), &wearer, true);
              }) == "");
        for (const ItemStatStruct& stat : item->itemStats)
            CHECK_FALSE(stat.desc.starts_with("There's no entry"));
        for (const RemoveStatDelegate& undo : item->RemoveItemActions) undo(wearer);
    }
}

TEST_CASE_FIXTURE(SignedInRoom, "Each level of an item changes the main value that is shown") {
    for (auto& [id, kind] : GamesparksData::ItemDataGS) {
        auto item = std::dynamic_pointer_cast<EquipableItem>(kind->GetCopy());
        if (!item) continue;
        std::string shown;
        for (item->itemLevel = 1; item->itemLevel <= ItemManager::MaxLevel(item->_rarity);
             ++item->itemLevel) {
            CAPTURE(id);
            CAPTURE(item->itemLevel);
            item->InitStatInfos();
            CHECK(std::exchange(shown, item->itemStats[0].desc) != item->itemStats[0].desc);
        }
    }
}

TEST_CASE_FIXTURE(SignedInRoom, "Whatever the hero wears, at least 40% of each hit gets through") {
    std::map<ItemEquipmentType, std::map<DamageType, float>> best;
    ItemController& wearer = *Hero().object->Get<ItemController>();
    auto& resistances = wearer.GetOrAdd<ResistancesFromAttacksComponent>().Resistances;
    for (auto& [id, kind] : GamesparksData::ItemDataGS) {
        auto item = std::dynamic_pointer_cast<EquipableItem>(kind->GetCopy());
        if (!item) continue;
        item->itemLevel = ItemManager::MaxLevel(item->_rarity);
        resistances.clear();
        for (ItemStatStruct& stat : item->itemStats)
            if (stat.selClass == "ResistanceFromAttacks") CallStat(stat, item.get(), &wearer, true);
        for (auto [type, percent] : resistances) {
            float& highest = best[item->itemEquipmentType][type];
            highest = std::max(highest, percent);
        }
    }
    std::map<DamageType, float> total;
    for (auto& [slot, kinds] : best)
        for (auto [type, percent] : kinds) CHECK((total[type] += percent) <= 60);
    CHECK(total.size() == 3);
}

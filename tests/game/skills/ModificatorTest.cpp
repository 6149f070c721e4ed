#include "engine/canvas/Image.h"
#include "game/level/RewardCrates.h"
#include "game/services/PoolManager.h"
#include "game/stage/ModificatorManager.h"
#include "tests/game/SignedInRoom.h"
#include "tests/game/level/WayOut.h"

using GamesparksData::PlayerData;

namespace {
// A run with these modificators.
class ModifiedRun : public SignedInRoom {
public:
    explicit ModifiedRun(const std::vector<Modificators>& modificators, size_t rooms = 1,
                         int world = 2)
        : SignedInRoom(std::vector<std::string>(rooms, "Arena_Start"), "Hero", {}, [&] {
              GameSettings::FrameConfigurationID = world;
              GameSettings::CharacterLevelUpParametersID = 1;
              PoolManager::Instance->FillForRun(Text("W", world, "_"));
              for (Modificators modificator : modificators)
                  ModificatorManager::Instance->ConvertEnumToModificator(modificator);
          }) {}
    int EnergyCredited() const {
        int amount = 0;
        for (auto& exchange : backend->exchanges)
            if (exchange.event == "CREDIT_CURRENCY")
                amount += exchange.attribute["CURRENCY_DATA"]["CURRENCY_AMMOUNT"].Int();
        return amount;
    }
};
}  // namespace

using enum Modificators;

TEST_CASE(
    "A modificator changes the hero, lives, levels or rewards of one run, and stacks with itself") {
    struct Run {
        int health, damage, lives, energyWhenWon;
        bool levelsUpFaster;
    };
    const std::map<std::vector<Modificators>, Run> cases = {
        {{}, {100, 100, 1, 0, false}},
        {{PlayerBuff}, {130, 130, 1, 0, false}},
        {{PlayerBuff, PlayerBuff}, {169, 169, 1, 0, false}},
        {{PlayerExtraLife}, {100, 100, 2, 0, false}},
        {{DoubleLevelUp}, {100, 100, 1, 0, true}},
        {{EnergyRefund, EnergyReward}, {100, 100, 1, 15, false}}};
    int health = 0, damage = 0;
    std::vector<int> levels;
    for (auto& [modificators, expected] : cases) {
        CAPTURE(modificators.empty() ? "none" : NameOf(modificators.front()));
        ModifiedRun run(modificators);
        PlayerParameters& stats = *run.Hero().Stats();
        if (modificators.empty()) {
            health = stats.MaxHealth;
            damage = stats.CurrentDamage;
            levels = run.Stage().XpToLevelUp;
        }
        CHECK(std::abs(stats.MaxHealth - health * expected.health / 100) <= 1);
        CHECK(stats.CurrentHP == stats.MaxHealth);
        CHECK(std::abs(stats.CurrentDamage - damage * expected.damage / 100) <= 1);
        CHECK(PlayerData.RemainingRevives == expected.lives);
        CHECK((run.Stage().XpToLevelUp != levels) == expected.levelsUpFaster);
        ModificatorManager::Instance->ActivateModificators(ModificatorType::EndGame, {});
        CHECK(run.EnergyCredited() == expected.energyWhenWon);

        bool hasBadge = Scenes::Find("ModificatorUI") != nullptr;
        CHECK(hasBadge == !modificators.empty());
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(10);
        for (Modificators modificator : modificators)
            CHECK_FALSE(ModificatorManager::HasModificator(modificator));
        SceneControl::Instance->LoadScene();
        AdvanceFrames(10);
        CHECK(Scenes::Find("GameHUD"));
        CHECK_FALSE(Scenes::Find("ModificatorUI"));
    }
}

TEST_CASE(
    "Half a second after they appear, weakened enemies lose 30 percent of health and damage") {
    ModifiedRun run({EnemyHandicap});
    auto* enemy = run.Put("Beety");
    auto* other = run.Put("Beety", {8, 0, 4});
    auto* dying = run.Put("Beety", {2, 0, 4});
    int health = enemy->Stats()->CurrentHP, damage = enemy->Stats()->CurrentDamage;
    run.Hero().Stats()->AttackSpeed = 0.01f;
    run.Hero().UpdateAttackSpeed();
    AdvanceFrames(20);
    CHECK(enemy->Stats()->CurrentHP == health);
    other->object->Destroy();
    dying->Stats()->CurrentHP = 0;
    AdvanceFrames(20);
    CHECK(dying->Stats()->CurrentDamage == damage);
    CHECK(enemy->Stats()->CurrentHP == RoundToInt(0.7 * health));
    CHECK(enemy->Stats()->CurrentDamage == RoundToInt(0.7 * damage));
    CHECK(enemy->Stats()->MaxHealth == health);
    CHECK_FALSE(run.log.Has("exception"));
}

TEST_CASE("With the crate modificator, the last gate waits until the crate is broken") {
    struct Case {
        std::vector<Modificators> modificators;
        size_t rooms;
        int world;
        bool hasCrate;
    };
    for (auto& [modificators, rooms, world, hasCrate] : std::vector<Case>{{{}, 1, 2, false},
                                                                          {{Crate}, 2, 2, false},
                                                                          {{Crate}, 1, 2, true},
                                                                          {{Crate}, 1, 3, true},
                                                                          {{Crate}, 1, 4, true},
                                                                          {{Crate}, 1, 5, true}}) {
        CAPTURE(modificators.size());
        CAPTURE(rooms);
        CAPTURE(world);
        ModifiedRun run(modificators, rooms, world);
        run.Hero().Stats()->Level = 100;
        auto* crate = Scenes::FindFirst<ModificatorCrateEnemy>();
        REQUIRE((crate != nullptr) == hasCrate);
        if (hasCrate) crate->Stats()->CurrentHP = 2000;
        AdvanceFrames(120);
        CHECK(IsExitOpen() != hasCrate);
        if (!hasCrate) continue;
        CHECK(run.Hero().ClossestEnemy == crate->object);
        CHECK(crate->Stats()->CurrentHP < 2000);
        for (int frame = 0; frame < 1200 && !IsExitOpen(); ++frame) AdvanceFrame();
        CHECK(IsExitOpen());  // the hero has shot the crate
    }
}

TEST_CASE("Players get no modificator, but developers can have one drawn for each run") {
    ModifiedRun run({});
    ModificatorManager& manager = *ModificatorManager::Instance;
    auto inEffect = [] {
        std::vector<Modificators> found;
        for (int i = 0; i < 8; ++i)
            if (ModificatorManager::HasModificator(Modificators(i)))
                found.push_back(Modificators(i));
        return found;
    };
    CHECK(inEffect().empty());
    manager.drawnForEachRun = {DoubleXP, Crate};
    std::set<Modificators> drawn;
    for (int visit = 0; visit < 12; ++visit) {
        manager.ResetModificators();
        REQUIRE(inEffect().size() == 1);
        drawn.insert(inEffect().front());
    }
    CHECK(drawn == std::set{DoubleXP, Crate});
}

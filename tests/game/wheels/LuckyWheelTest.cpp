#include "game/wheels/LuckyWheel.h"

#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/sound/SoundLog.h"

namespace {
std::vector<Reward> SixRewards(std::vector<float> chances = std::vector<float>(6)) {
    std::vector<Reward> rewards;
    for (float chance : chances)
        rewards.push_back({GenericRewardType::Coin, {}, int(rewards.size()), chance, {}});
    return rewards;
}
}  // namespace

TEST_CASE("A lucky wheel always stops at the reward that was drawn for it") {
    StartOver();
    auto* wheel = Create(TemplateNamed<LuckyWheel>("LuckyWheel"));
    for (int spin = 0; spin < 30; ++spin) {
        int won = spin % 6;
        wheel->SetReawards(SixRewards(), won, true);
        wheel->Spin();
        AdvanceFrames(220);
        CHECK(wheel->IsSpinning());
        AdvanceFrames(10);
        CHECK_FALSE(wheel->IsSpinning());
        REQUIRE(wheel->Won());
        CHECK(wheel->Won()->Ammount == won);
    }
    CHECK(SoundLog::Count("WheelSpin") > 30 * 20);
    wheel->object->Destroy();
}

TEST_CASE("Rewards are drawn by their chances, and the remainder goes to the fallback") {
    std::vector<int> drawn(6);
    for (int i = 0; i < 2000; ++i)
        ++drawn[size_t(PickReward(SixRewards({10, 0, 50, 0, 20, 0}), 5))];
    CHECK(drawn[1] + drawn[3] == 0);
    for (auto [index, chance] : {std::pair(0, 10), {2, 50}, {4, 20}, {5, 20}})
        CHECK(drawn[size_t(index)] == doctest::Approx(20 * chance).epsilon(0.2));
}

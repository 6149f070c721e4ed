#include "tests/game/backend/TestSession.h"

using namespace GamesparksData;

TEST_CASE("Once a portal is won, the wheel's other rewards get its chance until the next run") {
    StartOver();
    GamesparksAuthenticationManager::GamesparksInitialized = true;
    using enum GenericRewardType;
    std::vector<SpinningWheelRewardData>& wheel =
        SpinningWheelDataGS[SpinningWheelType::PortalAndOther];
    wheel = {{Coin, 1, 40}, {GoodPortal, 1, 20}, {BadPortal, 1, 10}, {Diamond, 1, 30}};
    auto chances = [&] {
        std::vector<float> chances;
        for (auto& reward : wheel) chances.push_back(reward.Chance);
        return chances;
    };
    for (int i = 0; i < 2; ++i) {
        SpinningWheelData::ReduceChanceForBonusLevels();
        CHECK(chances() == std::vector<float>{55, 0, 0, 45});
    }
    SpinningWheelData::ResetDictionary();
    CHECK(SpinningWheelDataGS[SpinningWheelType::PortalAndOther][1].Chance == 20);
    SpinningWheelData::ResetDictionary();  // nothing left to restore
    CHECK(SpinningWheelDataGS.size() == 1);
    StartOver();
}

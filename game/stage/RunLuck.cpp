#include "game/stage/RunLuck.h"

#include "engine/Describe.h"
#include "engine/StartOver.h"
#include "game/stage/SceneControl.h"

DESCRIBE(RunLuck, void, Seed, PreviousBoss, IsHeroHurt, SpecialSkillBlessingInstantiate, WheelSpins,
         HasHadPortal)
STARTS_OVER(RunRandom, Luck)

RunRandom::RunRandom(std::string_view purpose) : RunRandom(purpose, SceneControl::CurrentScene) {}

RunRandom::RunRandom(std::string_view purpose, int moment) {
    if (RunRandom::Luck.Seed == 0) return;
    uint64_t seed = uint64_t(RunRandom::Luck.Seed) << 32 ^ uint64_t(moment);
    for (char letter : purpose) seed = seed * 31 + uint64_t(letter);
    Chance().Seed(seed);
}

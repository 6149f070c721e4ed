// Random offers depend only on the run's seed and on the moment, so that a player who closes the
// game before taking one finds the same offer again.
#pragma once

#include <string_view>

#include "engine/Random.h"

struct RunLuck {
    int Seed = 0;             // 0 for runs that can't be resumed
    int PreviousBoss = -1;    // index of the last boss, who never comes twice in a row
    bool IsHeroHurt = false;  // at the start of the room; decides which wheel it has
    bool SpecialSkillBlessingInstantiate = false;  // the next safe room has a totem
    int WheelSpins = 0;         // spins begun on this room's wheel; the second one costs a video
    bool HasHadPortal = false;  // won from a wheel; later wheels offer no portal

    bool operator==(const RunLuck&) const = default;
};

// While it exists, Chance() is seeded for this moment.
class RunRandom {
public:
    static inline RunLuck Luck;

    explicit RunRandom(std::string_view purpose);  // for the current room
    RunRandom(std::string_view purpose, int moment);
    ~RunRandom() { Chance() = previousState; }
    RunRandom(const RunRandom&) = delete;

private:
    const Random previousState = Chance();
};

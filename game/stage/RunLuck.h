// What is drawn for the hero depends on his run and on the moment alone: whoever's game ends before
// he has taken it finds the same again when he goes on.
#pragma once

#include <string_view>

#include "engine/Random.h"

struct RunLuck {
    int Seed = 0;             // none where nobody can go on
    int PreviousBoss = -1;    // among those who could come; it is never the same one twice in a row
    bool IsHeroHurt = false;  // as the room begins, for which there is another wheel
    bool SpecialSkillBlessingInstantiate = false;  // the next room of rest has a heal stone
    int WheelSpins = 0;         // of this room's wheel, begun; a video has paid for a second one
    bool HasHadPortal = false;  // from a wheel, which from then on offers none

    bool operator==(const RunLuck&) const = default;
};

// For as long as it lives, Chance() gives what belongs to this moment.
class RunDraw {
public:
    static inline RunLuck Luck;

    explicit RunDraw(std::string_view what);  // in this room
    RunDraw(std::string_view what, int moment);
    ~RunDraw() { Chance() = before; }
    RunDraw(const RunDraw&) = delete;

private:
    const Random before = Chance();
};

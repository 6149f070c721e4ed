// How many videos of a kind may still be watched today; -1 as long as nobody knows.
#pragma once

struct DiamondMenuAdLimit {
    static int GetRemainingAds() { return -1; }
};
struct MenuSpinningWheelAdLimit {
    static int GetRemainingAds() { return -1; }
};

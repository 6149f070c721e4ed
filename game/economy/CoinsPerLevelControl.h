// Shares a run's coins out among its levels.
#pragma once

class CoinsPerLevelControl {
public:
    static void CalculateCoinsForThisSegment() {}
    static int GetCoinsForThisLevel() { return 0; }
};

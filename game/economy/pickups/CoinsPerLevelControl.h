// Shares the coins of a run out among its levels, so that the shares add up to its budget exactly.
#pragma once

class CoinsPerLevelControl {
public:
    static void CalculateCoinsForThisSegment();  // a new run begins
    // The level that begins now takes its share. Early waves and levels without enemies leave
    // theirs to the levels after them.
    static int GetCoinsForThisLevel();
    static int GetCoinsForThisSegment();  // what a segment of a wheel is worth in this chapter

private:
    static int GetCoinsForRegularLevel();

    static inline int _coinsForThisSegment = 0;  // the run's budget
    static inline int _totalCoinsGiven = 0;
};

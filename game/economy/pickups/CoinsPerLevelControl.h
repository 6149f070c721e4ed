// Shares the coins of a run out among its levels, so that the shares add up to its budget exactly.
#pragma once

class CoinsPerLevelControl {
public:
    static void CalculateCoinsForThisSegment();  // a new run begins
    // The present level is cleared and takes its share. Who does not ask, since nobody fought
    // there, leaves it to the levels after it.
    static int GetCoinsForThisLevel();
    static int ShareOfThisLevel();  // as long as it has not taken it
    static void GoOnAfter(int coins) { _totalCoinsGiven = coins; }  // of earlier levels
    static int SharedOut() { return _totalCoinsGiven; }
    static int GetCoinsForThisSegment();  // what a segment of a wheel is worth in this chapter

private:
    static inline int _coinsForThisSegment = 0;  // the run's budget
    static inline int _totalCoinsGiven = 0;
};

// Distributes a run's coins among its levels, so that the shares add up exactly to its budget.
#pragma once

class CoinsPerLevelControl {
public:
    static void CalculateCoinsForThisSegment();  // call when a new run starts
    // Call when the current level is cleared: takes the level's share. Without this call, as in
    // levels without a fight, the share goes to later levels.
    static int GetCoinsForThisLevel();
    static int PeekCoinsForThisLevel();  // the level's share, without taking it
    static void RestoreCoinsGiven(int coins) { _totalCoinsGiven = coins; }  // by earlier levels
    static int TotalCoinsGiven() { return _totalCoinsGiven; }
    static int GetCoinsForThisSegment();  // value of a wheel segment in this chapter

private:
    static inline int _coinsForThisSegment = 0;  // the run's budget
    static inline int _totalCoinsGiven = 0;
};

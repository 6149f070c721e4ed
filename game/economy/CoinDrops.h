// What a stage pays while it is played. Nobody pays coins yet: the budget is empty.
#pragma once

#include "engine/Component.h"

// The place where a dead enemy's coins spring up.
class CoinSpawnPlace : public Component {
public:
    int _layer = 0;  // the enemy's; a boss's makes it a fountain
};

class XP : public Component {  // a coin that lies in the level
public:
    void ManualCoinGather() {}
};

class CoinMergeControlNew : public Component {
public:
    static inline Ref<CoinMergeControlNew> Instance;
    bool MergeEnabled = false;
    std::vector<Ref<SceneObject>> CoinSpawnPlacesGo;
    void CheckDistanceBetweenCoinSpawnPlaces() {}
};

class CoinsPerLevelControl {
public:
    static void CalculateCoinsForThisSegment() {}
    static int GetCoinsForThisLevel() { return 0; }
};

// Counts the stage's coins up on the screen and adds them to the run's.
class CoinHUDAnimation : public Component {
public:
    static inline Ref<CoinHUDAnimation> Instance;
    void Shake(int) {}
};

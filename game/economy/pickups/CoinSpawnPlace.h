// The place where a dead enemy's coins spring up: all at once, or from a boss one after another.
// They are only to be seen; a cleared level pays what it has to pay without them.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

class CoinToCollect;

class CoinSpawnPlace : public Component {
public:
    bool FountainFinished = false;
    std::vector<Ref<SceneObject>> CoinsInCluster;  // that still lie here; none of a fountain's
    int _layer = 0;                                // the enemy's; a boss's makes it a fountain

    // Its coins meet another drop's there; one of the two places makes a single coin of them.
    void MoveCoins(Vector3 pos, bool merged);

    struct Throw {  // how coins spring up; distances in units
        float radius = 1.2f;
        float secondJumpMin = 0.3f, secondJumpMax = 0.7f;
        float heightMin = 1.5f, heightMax = 2.5f;
    };

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    SceneObject* SpawnCoin(const Throw& how, Vector3 from);
    Routine Fountain();
    Routine DelayForMovingCoins();

    int _coinCount = 5, _coinCountForFountain = 30;
    Throw _throw, _fountainThrow{1.8f, 0.3f, 1, 2, 3.5f};
    float _randomRadiusForSpawnPosFount = 0.3f;
    float _timeToSpawnCoinsForFountain = 0.05f, _delayForCoinsForFountain = 0.5f;  // seconds
    float _spawnHeight = 0.6f;
    Template<CoinToCollect> _coinPrefab, _mergedCoin;

    bool _spawnMergedCoin = false;
    Vector3 _posForCoinToMove;
};

// Spawns the coins of a dead enemy: all at once, or one after another for a boss. Visuals only: a
// cleared level pays out its coins without them.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

class CoinToCollect;

class CoinSpawnPlace : public Component {
public:
    bool FountainFinished = false;
    std::vector<Ref<SceneObject>> CoinsInCluster;  // not collected yet; empty for a fountain
    int _layer = 0;  // of the dead enemy; BossLayer makes it a fountain

    // Sends its coins to `pos`, where they meet those of another drop. One of the two, with
    // `merged` set, spawns the merged coin.
    void MoveCoins(Vector3 pos, bool merged);

    struct Throw {  // how coins are thrown; distances in units
        float radius = 1.2f;
        float secondJumpMin = 0.3f, secondJumpMax = 0.7f;
        float heightMin = 1.5f, heightMax = 2.5f;
    };

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    SceneObject* SpawnCoin(const Throw& settings, Vector3 from);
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

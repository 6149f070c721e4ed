// No scene of the game uses this: the older way to keep coins from covering the floor, which merges
// bursts that are close together.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class CoinBurst;

class CoinMergeControl : public Component {
public:
    static inline Ref<CoinMergeControl> Instance;
    bool MergeEnabled = false;

    void AddCluster(CoinBurst* coinCluster);
    void RemoveCluster(CoinBurst* coinCluster);
    void CheckForClusterMerge();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    void OnSceneLoaded(const std::string&) { _coinClusters.clear(); }

    std::vector<Ref<CoinBurst>> _coinClusters;
    float _clusterMergeRadius = 3;
    Template<> _mergedClusterPrefab;
};

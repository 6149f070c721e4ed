#include "game/economy/pickups/CoinMergeControl.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "game/economy/pickups/CoinBurst.h"
#include "game/stage/GameControl.h"

DESCRIBE(CoinMergeControl, Component, _clusterMergeRadius, _mergedClusterPrefab)

void CoinMergeControl::OnCreate() {
    if (!Instance) Instance = this;
}

void CoinMergeControl::OnEnable() {
    Scenes::loaded.Add(this, &CoinMergeControl::OnSceneLoaded);
}
void CoinMergeControl::OnDisable() {
    Scenes::loaded.Remove(this, &CoinMergeControl::OnSceneLoaded);
}

static bool IsFightOn() {
    return GameControl::Instance && !GameControl::Instance->IsStageFinished();
}

void CoinMergeControl::AddCluster(CoinBurst* coinCluster) {
    if (IsFightOn() && !GameControl::Instance->EnemyDictionary.IsEmpty())
        _coinClusters.push_back(coinCluster);
}

void CoinMergeControl::RemoveCluster(CoinBurst* coinCluster) {
    std::erase(_coinClusters, Ref(coinCluster));
}

// Works on a copy, because `step` may remove and destroy bursts.
static void ForEachPair(std::vector<Ref<CoinBurst>> bursts, auto step) {
    for (size_t i = 0; i < bursts.size(); ++i)
        for (size_t j = i + 1; j < bursts.size(); ++j)
            if (bursts[i] && bursts[j]) step(*bursts[i], *bursts[j]);
}

static Vector3 Midpoint(const CoinBurst& one, const CoinBurst& other) {
    return (one.object->Position() + other.object->Position()) / 2;
}

void CoinMergeControl::CheckForClusterMerge() {
    constexpr size_t maxUnmergedClusters = 6;
    if (!MergeEnabled || !IsFightOn() || _coinClusters.size() <= maxUnmergedClusters) return;
    ForEachPair(_coinClusters, [this](CoinBurst& one, CoinBurst& other) {
        auto canMerge = [](CoinBurst& burst) {
            return burst.IsReadyToMerge() && !burst.IsMerged();
        };
        float distance = Distance(one.object->Position(), other.object->Position());
        if (!canMerge(one) || !canMerge(other) || distance > _clusterMergeRadius) return;
        one.MoveCoins(Midpoint(one, other));
        other.MoveCoins(Midpoint(one, other));
    });
}

void CoinMergeControl::OnFrame() {
    if (!MergeEnabled || !IsFightOn()) return;
    ForEachPair(_coinClusters, [this](CoinBurst& one, CoinBurst& other) {
        if (!one.IsMerged() || !other.IsMerged()) return;
        Create(_mergedClusterPrefab, Midpoint(one, other));
        for (CoinBurst* burst : {&one, &other}) {
            RemoveCluster(burst);
            burst->DestroyCoinBurst();
        }
    });
}

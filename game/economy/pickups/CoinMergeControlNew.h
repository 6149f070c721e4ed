// Merges the two coin drops that are closest together into one larger coin, so that coins don't
// cover the floor in a long fight.
#pragma once

#include "engine/Component.h"

class CoinMergeControlNew : public Component {
public:
    static inline Ref<CoinMergeControlNew> Instance;
    bool MergeEnabled = false;
    std::vector<Ref<SceneObject>> CoinSpawnPlacesGo;  // not yet merged
    void CheckDistanceBetweenCoinSpawnPlaces();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnSceneLoaded(const std::string&) { CoinSpawnPlacesGo.clear(); }
};

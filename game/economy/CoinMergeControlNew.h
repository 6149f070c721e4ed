// Lets coins that lie close together spring up in one place.
#pragma once

#include "engine/Component.h"

class CoinMergeControlNew : public Component {
public:
    static inline Ref<CoinMergeControlNew> Instance;
    bool MergeEnabled = false;
    std::vector<Ref<SceneObject>> CoinSpawnPlacesGo;
    void CheckDistanceBetweenCoinSpawnPlaces() {}
};

#include "game/economy/pickups/CoinMergeControlNew.h"

#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "game/economy/pickups/CoinSpawnPlace.h"
#include "game/stage/GameControl.h"

DESCRIBE(CoinMergeControlNew, Component)

void CoinMergeControlNew::OnCreate() {
    if (!Instance) Instance = this;
}

void CoinMergeControlNew::OnEnable() {
    Scenes::loaded.Add(this, &CoinMergeControlNew::OnSceneLoaded);
}
void CoinMergeControlNew::OnDisable() {
    Scenes::loaded.Remove(this, &CoinMergeControlNew::OnSceneLoaded);
}

void CoinMergeControlNew::CheckDistanceBetweenCoinSpawnPlaces() {
    if (!MergeEnabled || GameControl::Instance->IsStageFinished()) return;
    std::vector<Ref<SceneObject>>& places = CoinSpawnPlacesGo;
    std::erase_if(places, [](auto& place) { return !place; });
    while (places.size() >= 5) {
        size_t first = 0, second = 1;
        float shortest = std::numeric_limits<float>::infinity();
        for (size_t i = 0; i < places.size(); ++i) {
            for (size_t j = i + 1; j < places.size(); ++j) {
                float distance = Distance(places[i]->Position(), places[j]->Position());
                if (distance >= shortest) continue;
                shortest = distance;
                first = i;
                second = j;
            }
        }
        Vector3 middle = (places[first]->Position() + places[second]->Position()) / 2;
        places[first]->Get<CoinSpawnPlace>()->MoveCoins(middle, true);
        places[second]->Get<CoinSpawnPlace>()->MoveCoins(middle, false);
        places.erase(places.begin() + std::ptrdiff_t(second));
        places.erase(places.begin() + std::ptrdiff_t(first));
    }
}

#include "game/stage/DropController.h"

#include "engine/Scenes.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/items/DroppedItem.h"
#include "game/stage/PrefabManager.h"

DESCRIBE(DropController, Component)

void DropController::Drop() {
    if (!PrefabManager::Instance) return;
    for (auto& item : std::exchange(itemsToDrop, {}))
        if (DroppedItem* dropped =
                Create(PrefabManager::Instance->droppedItemPrefab, object->Position()))
            dropped->item = item;
}

// Not when it is taken away alive, by a mode or with its level.
void DropController::OnDestroy() {
    if (Scenes::IsLoading() || (Player::Instance && Player::Instance->PlayerDied)) return;
    for (Component* part : object->Components())
        if (auto* stats = dynamic_cast<EnemyParameters*>(part); stats && stats->CurrentHP < 1)
            return Drop();
}

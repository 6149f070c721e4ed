#include "game/stage/DropController.h"

#include "engine/Scenes.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/items/DroppedItem.h"
#include "game/stage/PrefabManager.h"

DESCRIBE(DropController, Component)

static bool IsBeaten(const Component* component) {
    auto* stats = dynamic_cast<const EnemyParameters*>(component);
    return stats && stats->CurrentHP < 1;
}

void DropController::Drop() {
    if (!PrefabManager::Instance || std::ranges::none_of(object->Components(), IsBeaten)) return;
    for (auto& item : std::exchange(itemsToDrop, {}))
        if (DroppedItem* dropped =
                Create(PrefabManager::Instance->droppedItemPrefab, object->Position()))
            dropped->item = item;
}

// Drops nothing if the enemy is removed by a game mode or together with its level.
void DropController::OnDestroy() {
    if (!Scenes::IsLoading() && !Player::IsDown()) Drop();
}

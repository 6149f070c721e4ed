#include "game/stage/ClearDontDestroyObjects.h"

#include "engine/Scenes.h"
#include "game/items/ItemManager.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/MPMatch.h"
#include "game/multiplayer/PhotonPool.h"
#include "game/stage/GameControl.h"
#include "game/stage/LootDropController.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/StartScenes.h"

DESCRIBE(ClearDontDestroyObjects, Component)

// Destroys it immediately, along with what depends on it: a match removes the partner, which the
// menu would otherwise still find.
template <class T>
static void Clear(const Ref<T>& part) {
    if (part) part->object->DestroyNow();
}

void ClearDontDestroyObjects::OnCreate() {
    if (!Instance) Instance = this;
}

void ClearDontDestroyObjects::ClearDontDestroyObject() {
    Clear(GameControl::Instance);
    Clear(GameManagerForMultiplayer::Instance);
    if (ResourcesManager::Instance) Clear(ResourcesManager::Instance->MPMatch);
    Clear(ResourcesManager::Instance);
    Clear(Ref(Scenes::FindFirst<PhotonPool>()));
}

void ClearDontDestroyObjects::OnFirstFrame() {
    ClearDontDestroyObject();
    ItemManager::playthroughPickedUpLoot.clear();
    LootDropController::LootToDrop.clear();  // was meant for that run only
    Initializer::ReturnFromChallenge();
}

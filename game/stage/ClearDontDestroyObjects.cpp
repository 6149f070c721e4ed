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

// Destroys the component's object immediately, together with what it removes when destroyed: the
// menu would otherwise still find the partner of a match.
template <class T>
static void Clear(const Ref<T>& component) {
    if (component) component->object->DestroyNow();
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
    LootDropController::LootToDrop.clear();  // meant for the last run only
    Initializer::ReturnFromChallenge();
}

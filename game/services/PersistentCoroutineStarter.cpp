#include "game/services/PersistentCoroutineStarter.h"

#include "engine/Developer.h"
#include "engine/Log.h"
#include "game/backend/PlayerPrefsManager.h"

DESCRIBE(PersistentCoroutineStarter, Component)

void PersistentCoroutineStarter::OnFrame() {
    if (Developer::KeyWentDown(Key::Down)) LogInfo(PlayerPrefsManager::loadedScene);
}

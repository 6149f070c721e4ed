#include "game/backend/DataLoader.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/backend/GamesparksLoad.h"

DESCRIBE(DataLoader, Component)
STARTS_OVER(DataLoader, DataLoadedSucessfully, _dataLoadingAlreadyStartd, MenuScene)

void DataLoader::StartLoadingDataFromGamespakrs() {
    if (DataLoadedSucessfully) return LoadMenuScene();
    if (_dataLoadingAlreadyStartd) return;
    _dataLoadingAlreadyStartd = true;
    LogInfo("Started Loading data");
    GamesparksLoad::LoadGameSettings();
}

void DataLoader::LoadMenuScene() {
    Scenes::Load(MenuScene);
}

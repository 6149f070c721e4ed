#include "game/onboarding/AfterTutorialInit.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "game/backend/DataLoader.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/items/ItemManager.h"
#include "game/platform/TorvaneNative.h"
#include "game/progression/quests/DailyQuestManager.h"

DESCRIBE(AfterTutorialInit, Component)

void AfterTutorialInit::OnCreate() {
    TorvaneNative::InitializeFacebook();
}

Routine AfterTutorialInit::OpenMenu() {
    using Session = GamesparksAuthenticationManager;
    if (!DataLoader::_dataLoadingAlreadyStartd) DataLoader::StartLoadingDataFromGamespakrs();
    while (!DataLoader::DataLoadedSucessfully) co_await NextFrame();
    if (std::exchange(Session::GamesparksAuthenticationSentInTutorial, false))
        Session::GamesparksInitialized = Session::GamesparksAuthenticatedTutorial;
    if (SceneObject* session = Scenes::Find("GamesparksInit")) session->Destroy();
    // Items and daily quests need a session, and there was none yet while the data was loading.
    if (ItemManager::Instance) ItemManager::Instance->GetSavedItems();
    DailyQuestManager::Instance().Initialize();
    DataLoader::LoadMenuScene();
}

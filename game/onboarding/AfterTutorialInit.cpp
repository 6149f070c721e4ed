#include "game/onboarding/AfterTutorialInit.h"

#include "engine/Describe.h"
#include "game/backend/DataLoader.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/progression/quests/DailyQuestManager.h"

DESCRIBE(AfterTutorialInit, Component)

Routine AfterTutorialInit::OpenMenu() {
    using Session = GamesparksAuthenticationManager;
    if (!DataLoader::_dataLoadingAlreadyStartd) DataLoader::StartLoadingDataFromGamespakrs();
    while (!DataLoader::DataLoadedSucessfully) co_await NextFrame();
    if (Session::GamesparksAuthenticationSentInTutorial)
        Session::GamesparksInitialized = Session::GamesparksAuthenticatedTutorial;
    DailyQuestManager::Instance().Initialize();  // while it loaded, the session was not open yet
    DataLoader::LoadMenuScene();
}

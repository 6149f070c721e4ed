#include "game/services/SplashScreenInitializer.h"

#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/services/BackendService.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/InternetConnectionCheck.h"
#include "game/platform/FirebaseInit.h"
#include "game/platform/TorvaneNative.h"
#include "game/services/DebugScreen.h"
#include "game/services/ParticleManager.h"

DESCRIBE(SplashScreenInitializer, Component)
STARTS_OVER(SplashScreenInitializer, InitializeDict)

void SplashScreenInitializer::OnCreate() {
    TorvaneNative::InitializeFacebook();
    InitializeDict = {{"Gamesparks", IsSignedIn()}};
    Refresh();
}

void SplashScreenInitializer::Refresh() {
    InitializeDict["DebugScreen"] = bool(DebugScreen::Instance);
    InitializeDict["ParticleManager"] = bool(ParticleManager::Instance);
    InitializeDict["Firebase"] = FirebaseInit::FirebaseInitialized;
    InitializeDict["GamesparksAuthenticated"] =
        BackendService::Instance && BackendService::Instance->IsSignedIn();
    InitializeDict["HasInternetConnection"] = InternetConnectionCheck::HasInternet;
}

void SplashScreenInitializer::OnFrame() {
    Refresh();
    bool isReady = std::ranges::all_of(InitializeDict, [](auto& entry) { return entry.second; });
    if (isReady) Scenes::Load("LoadingScene");
}

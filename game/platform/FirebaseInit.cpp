#include "game/platform/FirebaseInit.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/backend/InternetConnectionCheck.h"
#include "game/backend/InternetConnectionErrorPopup.h"
#include "game/platform/RemoteConfigData.h"
#include "game/services/InTutorial.h"
#include "game/services/SplashScreenInitializer.h"

DESCRIBE(FirebaseInit, Component)
STARTS_OVER(FirebaseInit, FirebaseInitialized, RemoteConfigInitialized, _analyticsInitialized)

static void SetInitialized(bool isInitialized) {
    FirebaseInit::FirebaseInitialized = isInitialized;
    SplashScreenInitializer::InitializeDict["Firebase"] = isInitialized;
}

Routine FirebaseInit::Initialize() {
    if (!IsInTutorial() && Scenes::ActiveName() != "BenchmarkScene")
        while (!InternetConnectionCheck::HasInternet) co_await NextFrame();
    if (!FirebaseInitialized && AnalyticsService::Instance)
        AnalyticsService::Instance->CheckDependencies(OnDependencyStatus);
}

void FirebaseInit::OnDependencyStatus(DependencyStatus status) {
    if (status != DependencyStatus::Available) {
        LogError("Could not resolve all analytics dependencies: ", int(status));
        return SetInitialized(false);
    }
    AnalyticsService::Instance->EnableCollection();
    _analyticsInitialized = true;
    RemoteConfigData::SetDefaultValues();
    RemoteConfigService::Instance->Fetch(0, OnConfigFetched);
    SetInitialized(true);  // start-up needn't wait for the fresh values
}

// The overlay disappears once there is a connection, but the fetch isn't repeated.
static void ShowConnectionError() {
    if (!InternetConnectionErrorPopup::Instance) return;
    InternetConnectionErrorPopup::Instance->ShowPopup();
    InternetConnectionCheckNew::CheckInternetConnection([](bool isConnected) {
        if (InternetConnectionCheck::Instance)
            InternetConnectionCheck::Instance->HasInternetConnection(isConnected);
    });
}

void FirebaseInit::OnConfigFetched(RemoteConfigService::FetchStatus status,
                                   const std::string& error) {
    using enum RemoteConfigService::FetchStatus;
    if (status == Pending) return LogInfo("Fetch Call still pending");
    if (status == Failure) {
        ShowConnectionError();
        return LogError("Fetch Failed: ", error);
    }
    RemoteConfigService::Instance->Activate([] {
        RemoteConfigData::GetValues();
        RemoteConfigInitialized = true;
    });
}

void FirebaseInit::OnFrame() {
    if (!FirebaseInitialized) SetInitialized(_analyticsInitialized && RemoteConfigInitialized);
}

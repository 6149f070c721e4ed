#include "game/stage/StartScenes.h"

#include "engine/Clock.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/canvas/Image.h"
#include "engine/services/RealtimeService.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksLoad.h"
#include "game/platform/TorvaneNative.h"

DESCRIBE(SplashChanger, Component, TorvaneSplash, KelvixSplash)
DESCRIBE(SplashNoGamesparksControl, Component)
DESCRIBE(Initializer, Component, DevelopmentApplication, ProductionApplication)
DESCRIBE(LoadingBar, Component, fill)

void SplashChanger::OnCreate() {
    Show(Preferences::GetInt("SkipTorvaneSplash") == 0);
}

void SplashChanger::Show(bool isTorvane) {
    TorvaneSplash->SetActive(isTorvane);
    KelvixSplash->SetActive(!isTorvane);
}

void SplashNoGamesparksControl::OnFirstFrame() {
    Preferences::SetInt("SkipTorvaneSplash", 1);
    Scenes::Load("MenuScene");
}

void Initializer::OnFirstFrame() {
    SetFrameRate(60);
    bool isDevelopment =
        TorvaneNative::Native::GetConfiguration("gamesparks_project") == "development";
    if (RealtimeService::Instance)
        RealtimeService::Instance->ApplicationId =
            isDevelopment ? DevelopmentApplication : ProductionApplication;
    ReturnFromChallenge();
}

void Initializer::ReturnFromChallenge() {
    if (!GameSettings::ChallengePlayed || !IsSignedIn()) return;
    GameSettings::ChapterToPlayID = GamesparksData::PlayerData.MapProgress.Chapter;
    GameSettings::ChallengePlayed = false;
}

void LoadingBar::OnFrame() {
    fill->fill = GamesparksLoad::LoadingProgress();
}

#include "game/backend/ClientConfiguration.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/StartOver.h"
#include "engine/services/BackendService.h"
#include "game/platform/TorvaneNative.h"

DESCRIBE(GameConfiguration, void, FyberAndroid, FyberIOS)
DESCRIBE(ClientConfiguration, Component, GameConfigurationDev, GameConfigurationLive)
STARTS_OVER(ClientConfiguration, ActiveGameConfiguration, GamesparksProjectEnvironment,
            GamesparksProjectStage)

static void Connect(const char* project, const char* stage) {
    ClientConfiguration::GamesparksProjectEnvironment = project;
    ClientConfiguration::GamesparksProjectStage = stage;
    if (BackendService::Instance) BackendService::Instance->Connect(project, stage);
}

void ClientConfiguration::OnCreate() {
    if (Instance) return;
    Instance = this;
    object->KeepAcrossScenes();
    SetClientConfiguration();
}

void ClientConfiguration::SetClientConfiguration() {
    using TorvaneNative::Native;
    std::string stage = Native::GetConfiguration("gamesparks_stage");
    std::string package = Native::GetPackageName();
    LogInfo("Project: ", Native::GetConfiguration("gamesparks_project"));
    LogInfo("Stage: ", stage);
    LogInfo("Package: ", package);

    if (package == TorvaneNative::LiveApplication) {
        bool isBeta = Native::IsBetaBuild();
        ActiveGameConfiguration = isBeta ? GameConfigurationDev : GameConfigurationLive;
        SetClientConfiguration(isBeta);
    } else if (package == TorvaneNative::DevelopmentApplication) {
        ActiveGameConfiguration = GameConfigurationDev;
        if (stage == "preview" || stage == "live")
            Connect("Dev", stage == "preview" ? "Preview" : "Live");
        else
            LogError("GamesparksStageNotSetException: Gamesparks stage uses wrong value:", stage);
    }
}

void ClientConfiguration::SetClientConfiguration(bool isPreviewBuild) {
    Connect("Live", isPreviewBuild ? "Preview" : "Live");
}

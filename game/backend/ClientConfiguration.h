// The backend project and stage that this build connects to, and the ad service it uses.
#pragma once

#include "engine/Component.h"

struct GameConfiguration {  // app IDs for the ad service
    std::string FyberAndroid, FyberIOS;
};

class ClientConfiguration : public Component {
public:
    static inline Ref<ClientConfiguration> Instance;
    static inline GameConfiguration ActiveGameConfiguration;
    static inline std::string GamesparksProjectEnvironment = "Not initialized";
    static inline std::string GamesparksProjectStage = "Not initialized";

    static void SetClientConfiguration(bool isPreviewBuild);  // selects a stage of the live project

protected:
    void OnCreate() override;

private:
    void SetClientConfiguration();  // chooses project and stage from the build's configuration

    GameConfiguration GameConfigurationDev, GameConfigurationLive;
};

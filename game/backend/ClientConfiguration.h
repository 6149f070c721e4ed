// Which project and stage of the backend this build talks to, and whose ads it shows.
#pragma once

#include "engine/Component.h"

struct GameConfiguration {  // identifiers of the ad service
    std::string FyberAndroid, FyberIOS;
};

class ClientConfiguration : public Component {
public:
    static inline Ref<ClientConfiguration> Instance;
    static inline GameConfiguration ActiveGameConfiguration;
    static inline std::string GamesparksProjectEnvironment = "Not initialized";
    static inline std::string GamesparksProjectStage = "Not initialized";

    static void SetClientConfiguration(bool isPreviewBuild);  // of the live project

protected:
    void OnCreate() override;

private:
    void SetClientConfiguration();  // as the build says

    GameConfiguration GameConfigurationDev, GameConfigurationLive;
};

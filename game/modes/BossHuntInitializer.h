// Chooses the arena of today's boss hunt, and prepares the run.
#pragma once

#include "engine/Component.h"

namespace GamesparksData {
struct EventParameters;
}

class BossHuntInitializer : public Component {
public:
    static inline Ref<BossHuntInitializer> Instance;
    static inline std::string SceneToLoad;

    static void InitializeBossHunt();
    static void PrepareRun(const GamesparksData::EventParameters& event);

protected:
    void OnCreate() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::vector<std::string> _bossHuntSceneConfigurations;  // the day's first hunt, and the second
};

// Chooses the arena of today's boss hunt, and prepares the run.
#pragma once

#include "engine/Component.h"

struct BackendReply;
namespace GamesparksData {
struct EventParameters;
}

class BossHuntInitializer : public Component {
public:
    static inline Ref<BossHuntInitializer> Instance;
    static inline std::string SceneToLoad;

    static void InitializeBossHunt();
    static void PrepareRun(const GamesparksData::EventParameters& event);
    static void BossHuntPlayResponse(const BackendReply& reply);  // starts the hunt
    static void BossHuntResetResponse(const BackendReply& reply);

protected:
    void OnCreate() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::vector<std::string> _bossHuntSceneConfigurations;  // rooms of the day's two hunts
};

// Starts analytics and remote configuration. Belongs in a start-up scene.
#pragma once

#include "engine/Component.h"
#include "engine/services/AnalyticsService.h"
#include "engine/services/RemoteConfigService.h"

class FirebaseInit : public Component {
public:
    static inline bool FirebaseInitialized = false;      // events can be sent
    static inline bool RemoteConfigInitialized = false;  // RemoteConfigData holds fresh values

protected:
    void OnFirstFrame() override { StartRoutine(Initialize()); }
    void OnFrame() override;

private:
    Routine Initialize();
    // Static, because the answers may arrive long after the start-up scene is gone.
    static void OnDependencyStatus(DependencyStatus status);
    static void OnConfigFetched(RemoteConfigService::FetchStatus status, const std::string& error);

    static inline bool _analyticsInitialized = false;
};

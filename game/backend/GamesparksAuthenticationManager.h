// Signs the player in to the backend as soon as it can be reached.
#pragma once

#include "engine/Component.h"

struct BackendReply;

class GamesparksAuthenticationManager : public Component {
public:
    static inline bool GamesparksInitialized = false;  // the session is ready for use
    // The first-run tutorial has its own session, which becomes the game's when the tutorial ends.
    static inline bool GamesparksAuthenticationSentInTutorial = false;
    static inline bool GamesparksAuthenticatedTutorial = false;
    static inline bool IsInMaintenance = false, ForceUpdate = false;  // set in the tutorial only

    void Authenticate(bool gamesparksAvailable);  // called when the backend's availability changes

protected:
    void OnFirstFrame() override;
    void OnDestroy() override;

private:
    void StartSignIn();
    Routine SignIn();
    Routine TryAgainSoon();
    void FacebookAuthenticationRequest();
    void AuthenticationResponseCallback(const BackendReply& reply);
    bool IsRefused(const BackendReply& reply);
    void SwitchToPreviewStage();

    bool _requestSent = false;
    int availabilityListener = 0;
};

inline bool IsSignedIn() {
    return GamesparksAuthenticationManager::GamesparksInitialized;
}

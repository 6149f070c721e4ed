// Signs the player in to the backend, as soon as there is one that can be reached.
#pragma once

#include "engine/Component.h"

struct BackendReply;

class GamesparksAuthenticationManager : public Component {
public:
    static inline bool GamesparksInitialized = false;  // the session can be used
    // The first-run tutorial has a session of its own: its end hands it on.
    static inline bool GamesparksAuthenticationSentInTutorial = false;
    static inline bool GamesparksAuthenticatedTutorial = false;
    static inline bool IsInMaintenance = false, ForceUpdate = false;  // told in the tutorial only

    void Authenticate(bool gamesparksAvailable);  // hears whether the backend can be reached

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

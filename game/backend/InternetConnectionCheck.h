// Monitors the connection to the backend, and covers the screen with an overlay while it is down.
#pragma once

#include <functional>

#include "engine/Component.h"
#include "engine/Event.h"

class InternetConnectionCheck : public Component {
public:
    static inline bool HasInternet = true;
    static inline Ref<InternetConnectionCheck> Instance;

    static inline Event<> OnConnectionChecked;

    void HasInternetConnection(bool hasConnection);
    void Subscribe();  // listens for changes from now on; safe to call again

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnDisable() override;
    void OnApplicationPause(bool isPaused) override;

private:
    Routine CheckAfterReturn();
    void Unsubscribe();

    int availabilityListener = 0;
};

// Pings the network directly; the answer comes within about a second.
class InternetConnectionCheckNew {
public:
    static void CheckInternetConnection(std::function<void(bool)> callback);
};

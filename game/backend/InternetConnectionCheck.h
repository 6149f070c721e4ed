// Watches whether the backend can be reached. While it cannot, an overlay lies over everything.
#pragma once

#include <functional>

#include "engine/Component.h"
#include "engine/Event.h"

class InternetConnectionCheck : public Component {
public:
    static inline bool HasInternet = true;
    static inline Ref<InternetConnectionCheck> Instance;

    static inline Event<> OnAnswer;

    void HasInternetConnection(bool hasConnection);
    void Subscribe();  // hears of every change from now on, once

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

// Asks the network itself; the answer comes within about a second.
class InternetConnectionCheckNew {
public:
    static void CheckInternetConnection(std::function<void(bool)> callback);
};

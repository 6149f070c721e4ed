// Listens for push messages from the developer.
#pragma once

#include "engine/Component.h"

class FirebaseNotificationManager : public Component {
public:
    static inline Ref<FirebaseNotificationManager> Instance;

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void OnMessageReceived(const std::string& sender);
};

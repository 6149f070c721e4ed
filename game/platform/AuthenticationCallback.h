// Waits for the answer to one sign-in of the device, or to the start of a service, and goes with
// it.
#pragma once

#include <functional>
#include <string>

#include "engine/Component.h"

class AuthenticationCallback : public Component {
public:
    using Callback = std::function<void(bool isSuccess, const std::string& data)>;

    static AuthenticationCallback* Create(const std::string& name, Callback callback);

    // The device calls one of these.
    void OnAuthenticationCallback(const std::string& token);
    void OnAuthenticationFailedCallback(const std::string& failedMsg);
    void OnAuthenticationErrorCallback(const std::string& errorMsg);

private:
    void Answer(bool isSuccess, const std::string& data);

    Callback _callback;
};

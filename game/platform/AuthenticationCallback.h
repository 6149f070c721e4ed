// Waits for the result of one sign-in or service start on the device, then destroys itself.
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

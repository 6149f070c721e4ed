#include "game/platform/AuthenticationCallback.h"

#include "engine/Log.h"
#include "engine/Scenes.h"

DESCRIBE(AuthenticationCallback, Component, OnAuthenticationCallback,
         OnAuthenticationFailedCallback, OnAuthenticationErrorCallback)

AuthenticationCallback* AuthenticationCallback::Create(const std::string& name, Callback callback) {
    SceneObject* receiver = Scenes::NewObject(name);
    receiver->KeepAcrossScenes();
    auto* waiting = receiver->Add<AuthenticationCallback>();
    waiting->_callback = std::move(callback);
    return waiting;
}

void AuthenticationCallback::OnAuthenticationCallback(const std::string& token) {
    LogInfo("Authentication Sucessful: ");  // the token is a secret
    Answer(true, token);
}

void AuthenticationCallback::OnAuthenticationFailedCallback(const std::string& failedMsg) {
    LogInfo("Authentication Failed: ", failedMsg);
    Answer(false, failedMsg);
}

void AuthenticationCallback::OnAuthenticationErrorCallback(const std::string& errorMsg) {
    LogInfo("Authentication Error: ", errorMsg);
    Answer(false, errorMsg);
}

void AuthenticationCallback::Answer(bool isSuccess, const std::string& data) {
    object->Destroy();
    if (_callback) _callback(isSuccess, data);
}

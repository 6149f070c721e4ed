#include "game/platform/AndroidPopUp.h"

#include <algorithm>
#include <optional>

#include "engine/Log.h"
#include "engine/Scenes.h"
#include "game/platform/TorvaneNative.h"

DESCRIBE(AndroidPopUp, Component, OnPopUpCallback, OnRateUsCallback)

static std::optional<MessageResponse> ParseResponse(std::string name) {
    std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::toupper(c); });
    int64_t value;
    if (EnumValue(TypeName<MessageResponse>(), name, value)) return MessageResponse(value);
    LogError("Unknown dialog response \"", name, "\"");
    return {};
}

AndroidPopUp* AndroidPopUp::Create(const std::string& name, Callback responseCallback) {
    SceneObject* receiver = Scenes::NewObject(name);
    receiver->KeepAcrossScenes();  // like the dialog itself
    auto* popUp = receiver->Add<AndroidPopUp>();
    popUp->Init(std::move(responseCallback));
    return popUp;
}

void AndroidPopUp::OnPopUpCallback(const std::string& response) {
    LogInfo("CALLBACK RECIEVED");
    std::optional<MessageResponse> answer = ParseResponse(response);
    if (!answer) return;
    if (answer == MessageResponse::OK && !_url.empty()) {
        LogInfo("RedirectToWebPage", _url);
        TorvaneNative::Native::CallPluggin("PopupManager", "OpenWebPage", {_url});
    }
    Answer(*answer);
}

void AndroidPopUp::OnRateUsCallback(const std::string& response) {
    LogInfo("RATEUS CALLBACK RECIEVED");
    std::optional<MessageResponse> answer = ParseResponse(response);
    if (!answer) return;
    if (answer == MessageResponse::OK) {
        LogInfo("RedirectToAppStoreRatingPage");
        TorvaneNative::Native::CallPluggin("PopupManager", "OpenAppRatingPage");
    }
    Answer(*answer);
}

void AndroidPopUp::Answer(MessageResponse response) {
    object->Destroy();  // even if the callback throws
    if (_responseCallback) _responseCallback(response);
}

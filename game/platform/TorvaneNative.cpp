#include "game/platform/TorvaneNative.h"

#include "engine/Developer.h"
#include "engine/Log.h"
#include "engine/Mailbox.h"

namespace TorvaneNative {

std::string Native::GetConfiguration(const std::string& key) {
    if (key == "gamesparks_project") return Developer::isOn ? "development" : "live";
    if (key == "gamesparks_stage") return "live";
    return "";
}
std::string Native::GetPackageName() {
    return Developer::isOn ? DevelopmentApplication : LiveApplication;
}
std::string Native::GetVersionName() {
    return "1.0.0";
}
std::string Native::GetPlatformName() {
    return "Linux";
}
bool Native::IsBetaBuild() {
    return false;
}
void Native::OpenStorePage() {
    LogInfo("The newest version lies where this one came from.");
}

void Authentication::Connect(Callback callback, ConnectToServiceType) {
    Mailbox::Post([callback = std::move(callback)] { callback(false, ""); });
}

void Popups::ShowMessage(const std::string& title, const std::string& message, const std::string&,
                         std::function<void(MessageResponse)> responseCallback) {
    LogInfo(title, ": ", message);
    Mailbox::Post([responseCallback = std::move(responseCallback)] {
        responseCallback(MessageResponse::CLOSED);
    });
}

}  // namespace TorvaneNative

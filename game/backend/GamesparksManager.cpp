#include "game/backend/GamesparksManager.h"

#include "engine/Log.h"
#include "engine/Preferences.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/InternetConnectionCheck.h"
#include "game/platform/TorvaneNative.h"
#include "game/services/GenericPopup.h"
#include "game/services/LocalizationController.h"
#include "game/services/PersistentCoroutineStarter.h"
#include "game/services/PopupManager.h"

GamesparksManager GamesparksManager::Instance;

// A backend that reports trouble still accepts events, and answers them once it has recovered.
static bool IsReachable() {
    return InternetConnectionCheck::HasInternet ||
           !BackendService::Instance->UnavailableReason().empty();
}

bool GamesparksManager::CanSend() {
    using Session = GamesparksAuthenticationManager;
    if (!BackendService::Instance || !IsReachable()) return false;
    if (Session::GamesparksAuthenticationSentInTutorial)
        return Session::GamesparksAuthenticatedTutorial;
    return IsSignedIn() && BackendService::Instance->IsSignedIn();
}

static Routine RunLater(std::function<void()> request) {
    co_await Until(&GamesparksManager::CanSend);
    request();
}

void GamesparksManager::RunWhenOnline(std::function<void()> request) {
    if (CanSend()) return request();
    PersistentCoroutineStarter::Instance->StartRoutine(RunLater(std::move(request)));
}

void GamesparksManager::LogEventRequest(const std::string& scriptShortCode,
                                        ResponseHandler responseHandler) {
    Send(scriptShortCode, {}, std::move(responseHandler));
}

void GamesparksManager::LogEventRequest(const std::string& scriptShortCode,
                                        const std::string& eventAttributeKey, Json data,
                                        ResponseHandler responseHandler) {
    Send(scriptShortCode, {{eventAttributeKey, std::move(data)}}, std::move(responseHandler));
}

void GamesparksManager::Send(const std::string& scriptShortCode, Json attribute,
                             ResponseHandler responseHandler) {
    if (!CanSend()) return;
    if (!responseHandler) responseHandler = [](const BackendReply&) {};
    BackendService::Instance->SendEvent(scriptShortCode, std::move(attribute),
                                        std::move(responseHandler));
}

// Device information sent with every sign-in.
static Json SignInData() {
    return {{"UserPlatform", TorvaneNative::Native::GetPlatformName()},
            {"UserClientVersion", TorvaneNative::Native::GetVersionName()}};
}

void GamesparksManager::AuthenticationRequest(ResponseHandler responseHandler) {
    if (!InternetConnectionCheck::HasInternet) return;
    BackendService::Instance->SignInDevice(SignInData(), std::move(responseHandler));
}

void GamesparksManager::ConnectFacebook(ResponseHandler responseHandler) {
    TorvaneNative::Authentication::Connect(
        [responseHandler = std::move(responseHandler)](bool isConnected, const std::string& token) {
            if (!isConnected) {
                LogError("Torvane Native Plugin Authenticate Error ");
                return responseHandler(
                    {.HasErrors = true, .Errors = {{"ERROR", "NO ACCOUNT"}}, .ScriptData = {}});
            }
            SocialConnectOptions options{.SwitchIfPossible = true,
                                         .DoNotCreateNewPlayer = true,
                                         .DoNotLinkToCurrentPlayer = false};
            BackendService::Instance->SignInSocial(token, options, SignInData(), responseHandler);
        },
        ConnectToServiceType::FACEBOOK);
}

void GamesparksManager::FacebookAuthenticationRequest() {
    ConnectFacebook([](const BackendReply& reply) {
        if (reply.HasErrors)
            return LogError("Facebook Authentication Error: ", reply.Errors.Write());
        Preferences::SetInt("LastLoginMethod", 1);
        if (!PopupManager::Instance || !GenericPopup::Instance) return;
        PopupManager::Instance->ShowPopup("GenericPopup");
        const auto& text = LocalizationController::GetSingleText;
        GenericPopup::Instance->InitializePopup(text("Facebook_Login"), text("Facebook_Login_Done"),
                                                [] { PopupManager::Instance->HideAllPopups(); });
    });
}

void GamesparksManager::GooglePlayAuthenticationRequest() {
    TorvaneNative::Authentication::Connect(
        [](bool isConnected, const std::string& data) {
            LogInfo(isConnected ? "Success" : "Failure: " + data);  // never log the token
        },
        ConnectToServiceType::GOOGLE_PLAY_OR_GAME_CENTER);
}

const Json& GetRequired(const Json& map, std::string_view key) {
    const Json* found = map.Find(key);
    if (!found) throw JsonError(Text("the backend's answer lacks ", key));
    return *found;
}

#include "game/backend/GamesparksAuthenticationManager.h"

#include "engine/Describe.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/StartOver.h"
#include "game/GameSettings.h"
#include "game/backend/ClientConfiguration.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/InternetConnectionCheck.h"
#include "game/backend/LoginMethod.h"
#include "game/platform/TorvaneNative.h"
#include "game/services/GenericPopup.h"
#include "game/services/InTutorial.h"
#include "game/services/LocalizationController.h"
#include "game/services/SplashScreenInitializer.h"

DESCRIBE(GamesparksAuthenticationManager, Component)
STARTS_OVER(GamesparksAuthenticationManager, GamesparksInitialized,
            GamesparksAuthenticationSentInTutorial, GamesparksAuthenticatedTutorial,
            IsInMaintenance, ForceUpdate)

static void MarkSignedIn() {
    if (IsInTutorial()) {
        GamesparksAuthenticationManager::GamesparksAuthenticatedTutorial = true;
        return;
    }
    GamesparksAuthenticationManager::GamesparksAuthenticationSentInTutorial = false;  // late reply
    GamesparksAuthenticationManager::GamesparksInitialized = true;
    SplashScreenInitializer::InitializeDict["Gamesparks"] = true;
}

void GamesparksAuthenticationManager::OnFirstFrame() {
    if (!BackendService::Instance) return;
    if (GameSettings::GameRestarted) StartSignIn();
    availabilityListener = BackendService::Instance->AddAvailabilityListener(
        [self = Ref(this)](bool isAvailable) { self->Authenticate(isAvailable); });
}

void GamesparksAuthenticationManager::OnDestroy() {
    if (availabilityListener)
        BackendService::Instance->RemoveAvailabilityListener(availabilityListener);
}

void GamesparksAuthenticationManager::Authenticate(bool gamesparksAvailable) {
    if (GamesparksInitialized) return;
    if (!gamesparksAvailable) return LogInfo("<color=red>Server is currently unavailable</color>");
    if (!_requestSent) StartSignIn();
}

void GamesparksAuthenticationManager::StartSignIn() {
    if (IsInTutorial()) GamesparksAuthenticationSentInTutorial = true;
    _requestSent = true;
    StartRoutine(SignIn());
}

Routine GamesparksAuthenticationManager::SignIn() {
    while (!InternetConnectionCheck::HasInternet || !BackendService::Instance->IsAvailable())
        co_await NextFrame();
    auto method = LoginMethod(Preferences::GetInt("LastLoginMethod"));
    if (method == LoginMethod::Facebook) {
        FacebookAuthenticationRequest();
    } else {  // the platform's games service can't sign in to the backend
        method = LoginMethod::DeviceAuthenticationRequest;
        GamesparksManager::Instance.AuthenticationRequest([self = Ref(this)](auto& reply) {
            if (self) self->AuthenticationResponseCallback(reply);
        });
    }
    Preferences::SetInt("LastLoginMethod", int(method));
}

void GamesparksAuthenticationManager::FacebookAuthenticationRequest() {
    GamesparksManager::Instance.ConnectFacebook([self = Ref(this)](auto& reply) {
        if (self) self->AuthenticationResponseCallback(reply);
    });
}

// After an error, the player can retry, or the next change in the backend's availability triggers a
// new attempt. The first-run tutorial retries silently so as not to disturb the player. If a linked
// account can't be reached, the next attempt signs in with the device instead.
bool GamesparksAuthenticationManager::IsRefused(const BackendReply& reply) {
    if (!reply.HasErrors) return false;
    LogError("Problem with authenticating : ", reply.Errors.Write());
    _requestSent = false;
    Preferences::SetInt("LastLoginMethod", int(LoginMethod::DeviceAuthenticationRequest));
    if (IsInTutorial()) StartRoutine(TryAgainSoon());
    if (IsInTutorial() || !GenericPopup::Instance) return true;
    const auto& text = LocalizationController::GetSingleText;
    GenericPopup::Instance->InitializePopup(text("Not_Signed_In"),
                                            text("Not_Signed_In_Description"), text("Common_Retry"),
                                            [self = Ref(this)] {
                                                GenericPopup::Instance->Hide();
                                                if (self && !self->_requestSent)
                                                    self->StartSignIn();
                                            });
    return true;
}

Routine GamesparksAuthenticationManager::TryAgainSoon() {
    co_await Seconds(5);
    if (!_requestSent) StartSignIn();
}

void GamesparksAuthenticationManager::AuthenticationResponseCallback(const BackendReply& reply) {
    if (IsRefused(reply)) return;
    const Json& response = GetRequired(reply.ScriptData, "RESPONSE");
    bool isPreviewStage = GetRequired(response, "SwitchToPreviewStage").Bool();
    bool isInMaintenance = GetRequired(response, "Maintenance").Bool();
    const std::string& forceUpdate = response["ForceUpdate"].Text();
    const auto& text = LocalizationController::GetSingleText;

    if (IsInTutorial()) {
        ForceUpdate = forceUpdate != "false";
        IsInMaintenance = isInMaintenance;
    } else if (isInMaintenance) {
        if (GenericPopup::Instance)
            GenericPopup::Instance->InitializePopup(
                text("Maintenance"), text("Maintenance_Description"), text("Common_OK"), QuitGame);
        return;
    } else if (forceUpdate == "true") {
        return TorvaneNative::Popups::ShowMessage(text("Update_Needed"),
                                                  text("Update_Needed_Description"),
                                                  text("Common_OK"), [](MessageResponse response) {
                                                      if (response != MessageResponse::OK) return;
                                                      LogInfo("Redirected");
                                                      TorvaneNative::Native::OpenStorePage();
                                                  });
    }
    isPreviewStage ? SwitchToPreviewStage() : MarkSignedIn();
}

// From now on the player uses the live project's preview stage.
void GamesparksAuthenticationManager::SwitchToPreviewStage() {
    BackendService::Instance->Disconnect();
    ClientConfiguration::SetClientConfiguration(true);
    GamesparksManager::Instance.AuthenticationRequest([self = Ref(this)](auto& reply) {
        if (self && !self->IsRefused(reply)) MarkSignedIn();
    });
}

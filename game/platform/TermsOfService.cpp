#include "game/platform/TermsOfService.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/platform/TorvaneNative.h"
#include "game/services/LocalizationController.h"

DESCRIBE(TermsOfService, Component)
STARTS_OVER(TermsOfService, TermsOfServiceAccepted)

void TermsOfService::OnFirstFrame() {
    ShowPopup();
    StartRoutine(CheckIfAllRequirementsAreAccepted());
}

void TermsOfService::ShowPopup() {
    if (Preferences::Has("TermsOfService")) {
        TermsOfServiceAccepted = true;
        return;
    }
    auto text = [](const char* key) {  // the player hasn't chosen a language yet
        return LocalizationController::GetText(key, LocalizationController::GetLanguageCode());
    };
    TorvaneNative::Popups::ShowDialog(text("Settings_Terms"), text("Terms_Question"),
                                      text("Common_Accept"), text("Settings_Terms"), "",
                                      [self = Ref(this)](MessageResponse response) {
                                          if (self) self->OnButtonClick(response);
                                      });
}

void TermsOfService::OnButtonClick(MessageResponse response) {
    LogInfo("Response: ", NameOf(response));
    if (response == MessageResponse::OK) {
        Preferences::SetInt("TermsOfService", 1);
        TermsOfServiceAccepted = true;
        return;
    }
    if (response == MessageResponse::NO) TorvaneNative::Native::OpenTermsPage();
    ShowPopup();  // even if it was just closed: there is no other way on
}

Routine TermsOfService::CheckIfAllRequirementsAreAccepted() {
    while (!TermsOfServiceAccepted) co_await NextFrame();
    Scenes::Load("SplashBenchmark");
}

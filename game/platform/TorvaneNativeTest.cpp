#include "game/platform/TorvaneNativeTest.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/StartOver.h"
#include "engine/canvas/Label.h"
#include "game/platform/TorvaneNative.h"

using namespace TorvaneNative;
using Torvane::iOS::ATTrackingStatus;
using Torvane::iOS::iOSTransparency;

DESCRIBE(TorvaneNativeTest, Component, _gamesparksProjectText, _gamesparksStageText,
         _versionNameText, _buildNrText, _packageNameText, LoginWithFacebook, LoginWithGoogle)
DESCRIBE(RequestTrackingAuthTest, Component, RequestTrackingAuth)
DESCRIBE_ENUM(Torvane::iOS::ATTrackingStatus, NOT_DETERMINED, RESTRICTED, DENIED, AUTHORIZED)
STARTS_OVER(Torvane::iOS::iOSTransparency, status)

void TorvaneNativeTest::OnCreate() {
    auto configured = [](const char* key) { return Native::GetConfiguration(key); };
    _gamesparksProjectText->SetText("Gamesparks Project:" + configured("gamesparks_project"));
    _gamesparksStageText->SetText("Gamesparks Stage:" + configured("gamesparks_stage"));
    _versionNameText->SetText("Version Name:" + Native::GetVersionName());
    _buildNrText->SetText(Text("BuildNr:", Native::GetVersionCode()));
    _packageNameText->SetText("Package Name:" + Native::GetPackageName());
}

static void Login(ConnectToServiceType service) {
    Authentication::Connect(
        [](bool isConnected, const std::string& data) {
            std::string answer = Text("Authentication succesfull=", isConnected ? "True" : "False",
                                      ":Data=", isConnected ? "(kept secret)" : data);
            LogInfo(answer);
            Popups::ShowMessage("Authentication", answer, "Ok", nullptr);
        },
        service);
}

void TorvaneNativeTest::LoginWithFacebook() {
    Login(ConnectToServiceType::FACEBOOK);
}
void TorvaneNativeTest::LoginWithGoogle() {
    Login(ConnectToServiceType::GOOGLE_PLAY_OR_GAME_CENTER);
}

void iOSTransparency::RequestTrackingAuthorization() {
    LogInfo("RequestTrackingAuthorization not supported on this platform");
    status = ATTrackingStatus::AUTHORIZED;
}

void RequestTrackingAuthTest::RequestTrackingAuth() {
    iOSTransparency::RequestTrackingAuthorization();
    TrackingStatusCallback(iOSTransparency::TrackingStatus());
}
void RequestTrackingAuthTest::TrackingStatusCallback(ATTrackingStatus status) {
    LogInfo("ATTStatus received:", NameOf(status));
}

#include <limits>

#include "game/platform/RateUsPopup.h"
#include "game/platform/SendMail.h"
#include "game/platform/TermsOfService.h"
#include "game/platform/TorvaneNative.h"
#include "tests/game/backend/TestSession.h"
#include "tests/game/platform/RecordingDevice.h"

using namespace TorvaneNative;

TEST_CASE("The game starts only after the terms are accepted, and asks only once") {
    TestSession session;
    RecordingDevice device;
    AdvanceFrames(30);
    CHECK(Scenes::ActiveName() == "Start");
    device.Press("Terms of service");
    REQUIRE(device.links.size() == 1);
    CHECK(ReadFile(device.links[0]));
    CHECK(device.Dialogs() == 1);
    Input::PostKey(Key::Escape, true);  // closed without an answer
    AdvanceFrames(3);
    CHECK(device.Dialogs() == 1);
    CHECK_FALSE(TermsOfService::TermsOfServiceAccepted);
    device.Press("Accept");
    CHECK(device.Dialogs() == 0);
    CHECK(session.ReachMenu());

    session.Restart();
    size_t calls = device.calls.size();
    CHECK(session.ReachMenu());
    for (; calls < device.calls.size(); ++calls)
        CHECK_FALSE(device.calls[calls].starts_with("Pop"));
}

TEST_CASE("The very first dialog is in the player's language") {
    const char* setting = std::getenv("LC_ALL");
    std::string before = setting ? setting : "";
    setenv("LC_ALL", "de_DE", 1);
    TestSession session;
    RecordingDevice device;
    AdvanceFrames(2);
    CHECK(std::ranges::any_of(device.calls, [](const std::string& call) {
        return call.ends_with("Akzeptieren Nutzungsbedingungen");
    }));
    setenv("LC_ALL", before.c_str(), 1);
}

TEST_CASE("With two dialogs open, each answer reaches its own caller, even after a scene change") {
    StartOver();
    LocalServices services;
    RecordingDevice device;
    Scenes::Load("CannotStart");
    AdvanceFrame();
    std::string responses;
    auto recordAs = [&](std::string who) {
        return [&responses, who](MessageResponse response) {
            responses += who + std::string(NameOf(response)) + " ";
        };
    };
    Popups::ShowDialog("Quit", "Really?", "Yes", "No", "", recordAs("quit "));
    Popups::ShowDialog("Update", "There is a new game", "Get it", "Not now", "news",
                       recordAs("update "));
    CHECK(responses.empty());
    AdvanceFrame();
    Scenes::Load("CannotStart");
    AdvanceFrames(2);
    device.Press("Get it");
    CHECK(responses == "update OK ");
    CHECK(device.links == std::vector<std::string>{"news"});
    device.Press("No");
    CHECK(responses == "update OK quit NO ");
    CHECK(device.links.size() == 1);
    CHECK_FALSE(Scenes::Find("ShowDialog"));

    Popups::ShowRateUs("Stars", "Do you like it?", "Yes", "Later", "No", recordAs("rate "));
    AdvanceFrame();
    Send(*Scenes::Find("ShowRateUs"), "OnRateUsCallback", {"perhaps"});
    device.Press("No");
    CHECK(responses.ends_with("quit NO rate NO "));
    StartOver();
}

TEST_CASE("Without the native plug-in, the build information falls back to defaults") {
    TestLog log;
    CHECK(Native::GetVersionName() == "");
    CHECK(Native::GetVersionCode() == std::numeric_limits<int>::max());
    CHECK_FALSE(Native::CanReadOBB(true));
    CHECK(Native::IsBetaBuild());
    CHECK(log.lines.size() >= 4);
    CHECK_THROWS(Social::TwitterPostUrl("Look!", "page"));

    LocalServices services;
    RecordingDevice device;
    CHECK_FALSE(Native::IsBetaBuild());
    device.configuration["gamesparks_stage"] = "preview";
    CHECK(Native::IsBetaBuild());
}

TEST_CASE("An event logged before the logger is ready is sent once, as soon as it is") {
    StartOver();
    LocalServices services;
    RecordingDevice device;
    Log::LogFacebookAppEvent("won", {}, {{"level", 3}});
    CHECK(device.calls == std::vector<std::string>{"FBLogger.Init"});
    AdvanceFrames(2);
    Log::Init();
    AdvanceFrames(2);
    Log::LogFacebookPurchase(4.99, "EUR");
    CHECK(device.calls ==
          std::vector<std::string>{
              "FBLogger.Init",
              R"(FBLogger.LogAppEvent {"logEvent":"won","parameters":{"level":"3"}})",
              "FBLogger.Init", R"(FBLogger.LogAppEvent {"logPurchase":"4.99","currency":"EUR"})"});
    StartOver();
}

TEST_CASE("The support mail is prefilled, and only good ratings lead to the store") {
    StartOver();
    LocalServices services;
    RecordingDevice device;
    device.configuration["store_page"] = "store";
    Scenes::NewObject("Mail")->Add<SendMail>()->EmailUs();
    CHECK(
        device.links[0].starts_with("mailto:support@vextarion.example?subject=FEEDBACK%2fSUGGESTION"
                                    "%20-%20Vextarion&body=Please%20Enter%20your%20message%20here"
                                    "%0a%0a%0a%0a________%0a%0aPlease"));
    CHECK(device.links[0].find(SendMail::MyEscapeURL("Device Name:" + device.Describe().name)) !=
          std::string::npos);

    auto* popup = Scenes::NewObject("RateUsPopup")->Add<RateUsPopup>();
    popup->OnRateButtonClick();  // four stars are preselected
    popup->OnButtonClick(2);
    popup->OnRateButtonClick();
    CHECK(device.links.size() == 2);
    CHECK(device.links.back() == "store");
    StartOver();
}

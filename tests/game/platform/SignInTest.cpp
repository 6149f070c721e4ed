#include "game/platform/TorvaneNative.h"
#include "standins/device/Accounts.h"
#include "tests/game/backend/TestSession.h"
#include "tests/game/platform/RecordingDevice.h"

using TorvaneNative::AuthData;
using TorvaneNative::Authentication;

TEST_CASE("A social sign-in is linked to the player, and its token is never written down") {
    TestSession session;
    REQUIRE(session.ReachMenu());
    std::string account = Accounts::AccountId("Facebook");
    auto stored = [&] { return ReadFile(session.folder + "/backend/player.json").value_or(""); };
    std::string token;
    {
        RecordingDevice device;
        auto signIn = [&](const char* answer) {
            GamesparksManager::Instance.FacebookAuthenticationRequest();
            AdvanceFrames(5);
            device.Press(answer);
            AdvanceFrames(5);
        };
        signIn("Cancel");
        CHECK(Authentication::IsConnectedToService() == ConnectToServiceType::NONE);
        CHECK(Preferences::GetInt("LastLoginMethod") == 0);
        CHECK(stored().find(account) == std::string::npos);

        signIn("Sign in");
        CHECK(Authentication::IsConnectedToService() == ConnectToServiceType::FACEBOOK);
        CHECK(Preferences::GetInt("LastLoginMethod") == 1);
        CHECK(stored().find(account) != std::string::npos);
        token = Authentication::GetAuthenticationData().at(AuthData::FACEBOOKTOKEN);
        CHECK_FALSE(session.log.Has(token));
        for (auto& file : std::filesystem::recursive_directory_iterator(session.folder))
            if (file.is_regular_file())
                CHECK(ReadFile(file.path())->find(token) == std::string::npos);
    }

    // The next start doesn't ask again.
    DeviceService::Instance = &session.services.device;
    std::string player = GamesparksData::PlayerID;
    session.Restart();
    CHECK(session.ReachMenu());
    CHECK(GamesparksData::PlayerID == player);
    CHECK(Authentication::IsConnectedToService() == ConnectToServiceType::FACEBOOK);

    bool isRefused = false;
    session.backend->SignInSocial(token, {}, {}, [&](auto& reply) { isRefused = reply.HasErrors; });
    AdvanceFrames(2);
    CHECK(isRefused);  // the token was valid only until the game ended

    // After signing out, the player is asked again.
    Authentication::Disconnect(ConnectToServiceType::FACEBOOK);
    CHECK(Authentication::GetAuthenticationData().empty());
    session.services.device.options.answers = {"CLOSED"};
    GamesparksManager::Instance.FacebookAuthenticationRequest();
    AdvanceFrames(120);
    CHECK(Authentication::IsConnectedToService() == ConnectToServiceType::NONE);
}

TEST_CASE("A sign-in that can't even start still gets an answer") {
    StartOver();
    std::string answer;
    auto onResult = [&](bool isConnected, const std::string& data) {
        answer = isConnected ? "connected" : data;
    };
    for (bool hasDevice : {false, true}) {
        std::optional<LocalServices> services;
        if (hasDevice) services.emplace();
        Authentication::Connect(onResult, ConnectToServiceType::FACEBOOK);
        CHECK(answer.empty());
        AdvanceFrames(4);
        CHECK(std::exchange(answer, "") ==
              (hasDevice ? "Facebook Needs to be Initialized before it can be used for "
                           "authentication."
                         : "the device plug-in is missing"));
    }
    StartOver();
}

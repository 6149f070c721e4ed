// Starts the game with a backend, a relay and a data folder of its own.
#pragma once

#include <doctest/doctest.h>
#include <unistd.h>

#include <filesystem>
#include <set>

#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Mailbox.h"
#include "engine/Preferences.h"
#include "engine/Saves.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/GameSettings.h"
#include "game/backend/DataLoader.h"
#include "game/backend/FileEncryptor.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/InternetConnectionCheck.h"
#include "game/services/FinishedTutorial.h"
#include "standins/backend/EmbeddedBackend.h"
#include "standins/device/LocalServices.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"
#include "tests/standins/InProcessRelay.h"

// Records requests and replies, and can fail on purpose.
class RecordingBackend : public EmbeddedBackend {
public:
    using EmbeddedBackend::EmbeddedBackend;

    struct Exchange {
        std::string event;
        Json attribute;
        BackendReply reply;
    };
    std::vector<Exchange> exchanges;
    bool failsOnce = false;  // every event and collection fails the first time
    bool failsAlways = false;
    bool isSlow = false;  // holds its answers until ReleaseReplies is called
    std::vector<std::function<void()>> heldReplies;
    void ReleaseReplies() {
        for (auto& answer : std::exchange(heldReplies, {})) answer();
    }
    std::map<std::string, BackendReply> answers;  // sent instead of the backend's own, by event
    std::vector<BackendReply> signInReplies;      // sent instead of its first sign-in replies
    std::string connected;                        // project and stage

    void Connect(const std::string& project, const std::string& stage) override {
        connected = project + " " + stage;
        EmbeddedBackend::Connect(project, stage);
    }
    void SignInDevice(Json scriptData, ReplyHandler handler) override {
        if (signInReplies.empty())
            return EmbeddedBackend::SignInDevice(std::move(scriptData), std::move(handler));
        Mailbox::Post(
            [answer = signInReplies.front(), handler = std::move(handler)] { handler(answer); });
        signInReplies.erase(signInReplies.begin());
    }

    void SendEvent(std::string name, Json attribute, ReplyHandler handler) override {
        const Json& asked = attribute;
        std::string collection =
            asked["DATA"]["COLLECTION_NAME"].Text() + asked["CHECK_DATA"]["COLLECTION_NAME"].Text();
        size_t index = exchanges.size();
        exchanges.push_back({name, attribute, {}});
        if (auto answer = answers.find(name); answer != answers.end())
            return Mailbox::Post([reply = answer->second, handler] { handler(reply); });
        bool fails = failsAlways || (failsOnce && failed.insert(name + collection).second);
        EmbeddedBackend::SendEvent(
            fails ? "NO_SUCH_EVENT" : name, std::move(attribute),
            [this, index, handler = std::move(handler)](const BackendReply& reply) {
                exchanges[index].reply = reply;
                isSlow ? heldReplies.push_back([handler, reply] { handler(reply); })
                       : handler(reply);
            });
    }

private:
    std::set<std::string> failed;
};

class TestSession {
public:
    static constexpr int64_t Hour = 3600 * 1000, Day = 24 * Hour;

    // A new player begins with the tutorial.
    explicit TestSession(bool isNewPlayer = false) : isNewPlayer(isNewPlayer) {
        std::filesystem::remove_all(folder);
        Restart();
    }
    ~TestSession() {
        StartOver();
        BackendService::Instance = nullptr;
        RealtimeService::Instance = nullptr;
        SetDataFolder(oldFolder);
        Preferences::Reload();
        std::filesystem::remove_all(folder);
    }
    TestSession(const TestSession&) = delete;

    // Simulates closing and restarting the game.
    void Restart() {
        WritePendingSaves();
        StartOver();
        SetDataFolder(folder);
        Preferences::Reload();
        if (!isNewPlayer) StoreFinishedTutorial();
        StartBackend();
        relay = std::make_unique<InProcessRelay>();
        RealtimeService::Instance = relay.get();
        Scenes::Load("Start");
    }
    void StartBackend() {  // with the player stored in the data folder
        backend = std::make_unique<RecordingBackend>(
            EmbeddedBackend::Options{.file = {},
                                     .clock = [this] { return now; },
                                     .seed = seed,
                                     .isReceiptGenuine = services.store.ReceiptCheck(),
                                     .country = "BR"});
        BackendService::Instance = backend.get();
    }
    // Advances until the menu is open. Returns false if that takes too long.
    bool ReachMenu(int maxFrames = 300) {
        while (Scenes::ActiveName() != "MenuScene" && maxFrames-- > 0) AdvanceFrame();
        return Scenes::ActiveName() == "MenuScene";
    }

    TestLog log;
    unsigned seed = 5;                      // the backend's, from its next start on
    int64_t now = 20000 * Day + 12 * Hour;  // noon in UTC
    std::unique_ptr<RecordingBackend> backend;
    std::unique_ptr<InProcessRelay> relay;  // other players can join here
    std::string folder = Text(TestFolder(), "/session", getpid());
    LocalServices services{{.isUnattended = true, .answers = {}, .answerTime = 0}};

private:
    const bool isNewPlayer;
    const std::string oldFolder = DataFolder();
};

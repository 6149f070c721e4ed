// The game's backend, running inside the game. It answers every event that a hosted one would, and
// saves the player in a file of its own.
#pragma once

#include <memory>

#include "engine/Random.h"
#include "engine/services/BackendService.h"
#include "standins/backend/Call.h"

class EmbeddedBackend : public BackendService {
public:
    struct Options {
        std::string file;                // if empty, backend/player.json in the data folder
        std::function<int64_t()> clock;  // milliseconds since 1970; the device's clock if not set
        std::optional<uint64_t> seed;    // random if not set
        backend::ReceiptCheck isReceiptGenuine;  // if not set, no receipt is genuine
        std::string country;                     // such as "BR"; "" for the device's
    };
    explicit EmbeddedBackend(Options options);
    EmbeddedBackend() : EmbeddedBackend(Options{}) {}

    void Connect(const std::string& project, const std::string& stage) override;
    void Disconnect() override;
    bool IsAvailable() const override { return isAvailable && canSave; }
    std::string UnavailableReason() const override;
    bool IsSignedIn() const override { return isSignedIn; }
    int AddAvailabilityListener(AvailabilityHandler listener) override;
    void RemoveAvailabilityListener(int number) override;
    void SignInDevice(Json scriptData, ReplyHandler handler) override;
    void SignInSocial(std::string accessToken, SocialConnectOptions options, Json scriptData,
                      ReplyHandler handler) override;
    void SendEvent(std::string name, Json attribute, ReplyHandler handler) override;
    void ListGoods(GoodsHandler handler) override;

    void SetAvailable(bool isAvailable);  // for tests: simulates losing and regaining the network

private:
    struct Listener {
        int number;
        AvailabilityHandler handler;
    };

    // Changes the player's state, and returns the function that delivers the answer.
    using Request = std::function<std::function<void()>(backend::State&)>;
    void Enqueue(Request request);  // dropped if the session ends first
    void ScheduleAnswers();
    void AnswerAll();
    BackendReply SignIn(backend::State& state, const std::string& newAccount = "");
    BackendReply Answer(backend::State& state, const std::string& name, const Json& attribute);
    void SetCanSave(bool canSave);
    void NotifyAvailability(int listener);

    void Load();
    bool Store(backend::State& changed);
    int64_t Now();

    Options options;
    backend::Tables tables;
    backend::State state;
    Random random;
    bool isLive = false;
    bool isAvailable = true;
    bool isSignedIn = false;
    bool canSave = true;            // false while saving fails
    int64_t retryFrame = 0;         // the frame in which to retry saving
    int64_t lastTime = 0;           // the latest time that Now returned
    int64_t lastDeviceTime = 0;     // the device's clock at that moment
    std::vector<Request> requests;  // waiting for an answer
    std::vector<Listener> listeners;
    int lastListener = 0;
    std::shared_ptr<int> session = std::make_shared<int>();
    std::shared_ptr<int> lifetime = std::make_shared<int>();
};

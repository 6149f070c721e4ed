// The game's backend, inside the game: it answers every event that a hosted one would, and keeps
// the player in a file of its own.
#pragma once

#include <memory>

#include "engine/Random.h"
#include "engine/services/BackendService.h"
#include "standins/backend/Call.h"

class EmbeddedBackend : public BackendService {
public:
    struct Options {
        std::string file;                // "": player.json in the backend's part of the data folder
        std::function<int64_t()> clock;  // milliseconds since 1970; none: the device's
        std::optional<uint64_t> seed;    // none: another one at each start
        backend::ReceiptCheck isReceiptGenuine;  // none: no purchase is
        std::string country;                     // such as "BR"; "": the device's
    };
    explicit EmbeddedBackend(Options options);
    EmbeddedBackend() : EmbeddedBackend(Options{}) {}

    void Connect(const std::string& project, const std::string& stage) override;
    void Disconnect() override;
    bool IsAvailable() const override { return isAvailable && isStoring; }
    std::string Trouble() const override;
    bool IsSignedIn() const override { return isSignedIn; }
    int AddAvailabilityListener(AvailabilityHandler listener) override;
    void RemoveAvailabilityListener(int number) override;
    void SignInDevice(Json scriptData, ReplyHandler handler) override;
    void SignInSocial(std::string accessToken, SocialConnectOptions options, Json scriptData,
                      ReplyHandler handler) override;
    void SendEvent(std::string name, Json attribute, ReplyHandler handler) override;
    void ListGoods(GoodsHandler handler) override;

    void SetAvailable(bool isAvailable);  // for tests: as if the network were gone or back

private:
    struct Listener {
        int number;
        AvailabilityHandler handler;
    };

    // Changes the player's state, and gives back what tells the answer.
    using Question = std::function<std::function<void()>(backend::State&)>;
    void Ask(Question question);  // dropped when the session ends before
    void AnswerSoon();
    void AnswerAll();
    BackendReply SignIn(backend::State& state, const std::string& newAccount = "");
    BackendReply Answer(backend::State& state, const std::string& name, const Json& attribute);
    void SetStoring(bool isStoring);
    void TellAvailability(int listener);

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
    bool isStoring = true;            // false while the disk takes nothing
    int64_t nextTry = 0;              // the frame to try again in
    int64_t latest = 0;               // time told so far
    int64_t lastSeen = 0;             // on the device's clock
    std::vector<Question> questions;  // since the last answers
    std::vector<Listener> listeners;
    int lastListener = 0;
    std::shared_ptr<int> session = std::make_shared<int>();
    std::shared_ptr<int> life = std::make_shared<int>();
};

// A relay and some clients in this process, advanced in turn, frame by frame.
#pragma once

#include <doctest/doctest.h>
#include <memory>
#include <string>
#include <vector>

#include "engine/Describe.h"
#include "engine/Frame.h"
#include "engine/Text.h"
#include "standins/relay/NetTime.h"
#include "standins/relay/RelayClient.h"
#include "standins/relay/RelayHost.h"
#include "tests/standins/LossyConnection.h"

inline std::string Write(const Value& value) {
    if (value.IsNone()) return "none";
    if (auto* held = value.As<bool>()) return *held ? "yes" : "no";
    if (auto* held = value.As<int64_t>()) return Text(*held);
    if (auto* held = value.As<double>()) return Text("f", *held);
    if (auto* held = value.As<std::string>()) return "\"" + *held + "\"";
    if (auto* held = value.As<Vector3>())
        return Text("(", held->x, " ", held->y, " ", held->z, ")");
    if (auto* held = value.As<Quaternion>())
        return Text("<", held->x, " ", held->y, " ", held->z, " ", held->w, ">");
    std::string all = "[";
    for (const Value& item : *value.As<Values>()) all += Write(item) + " ";
    return all + "]";
}

// A client that records what it receives.
class Guest : public RealtimeListener {
public:
    explicit Guest(int port) : client("127.0.0.1", port) { client.AddListener(this); }

    void OnConnectedToMaster() override { Record("connected"); }
    void OnDisconnected(DisconnectCause cause) override { Record("disconnected ", NameOf(cause)); }
    void OnCreatedRoom() override {
        Record("created");
        if (onCreated) onCreated();
    }
    void OnJoinedRoom() override { Record("joined"); }
    void OnJoinRandomFailed(int, const std::string&) override { Record("no match"); }
    void OnJoinRoomFailed(int, const std::string& why) override { Record(why); }
    void OnLeftRoom() override {
        Record("left", client.IsMasterClient() ? " as master" : "", ", players ",
               client.Room().Players.size());
    }
    void OnPlayerEnteredRoom(const RealtimePlayer& player) override {
        Record("entered ", player.ActorNumber, " of ", client.Room().Players.size());
    }
    void OnPlayerLeftRoom(const RealtimePlayer& player) override {
        Record("gone ", player.ActorNumber, " of ", client.Room().Players.size(), ", master ",
               client.Room().MasterActor);
    }
    void OnPlayerPropertiesUpdate(const RealtimePlayer& player,
                                  const RealtimeProperties& changed) override {
        for (auto& [name, value] : changed)
            Record("player ", player.ActorNumber, " ", name, " ", Write(value));
    }
    void OnRoomPropertiesUpdate(const RealtimeProperties& changed) override {
        for (auto& [name, value] : changed) Record("room ", name, " ", Write(value));
    }
    void OnEvent(const RealtimeEvent& event) override {
        Record("event ", event.Code, " from ", event.Sender, ": ", Write(event.Content));
        if (onEvent) onEvent(event);
    }
    void OnObserved(int sender, const Value& content) override {
        observed.push_back(Text(sender, ": ", Write(content)));
    }

    template <class... Parts>
    void Record(const Parts&... parts) {
        messages.push_back(Text(parts...));
    }
    std::vector<std::string> TakeMessages() {  // what it has received since the last call
        return std::exchange(messages, {});
    }

    RelayClient client;
    std::vector<std::string> messages, observed;
    std::function<void()> onCreated;
    std::function<void(const RealtimeEvent&)> onEvent;
};

class RelayParty {
public:
    explicit RelayParty(int delay = 0, double loss = 0) {
        NetTime::Set(time);
        if (delay > 0 || loss > 0)
            lossyConnection = std::make_unique<LossyConnection>(host.Port(), delay, loss);
    }
    ~RelayParty() { NetTime::FollowRealTime(); }

    int Port() const { return lossyConnection ? lossyConnection->Port() : host.Port(); }

    Guest& Invite(std::string version = "0.0.1", std::string region = "eu") {
        guests.push_back(std::make_unique<Guest>(Port()));
        Guest& guest = *guests.back();
        guest.client.Connect(Text("guest ", guests.size()), version, region);
        REQUIRE(RunUntil([&] { return guest.client.IsConnectedAndReady(); }));
        guest.TakeMessages();
        return guest;
    }
    Guest& InviteHost(RealtimeRoomOptions options = DuelOptions(7)) {
        Guest& guest = Invite();
        guest.client.CreateRoom("", options);
        REQUIRE(RunUntil([&] { return guest.client.InRoom(); }));
        guest.TakeMessages();
        return guest;
    }
    Guest& InviteToJoin(const Guest& other) {
        Guest& guest = Invite();
        guest.client.JoinRoom(other.client.Room().Name);
        REQUIRE(RunUntil([&] { return guest.client.InRoom(); }));
        return guest;
    }
    static RealtimeRoomOptions DuelOptions(Value event) {
        RealtimeRoomOptions options;
        options.MaxPlayers = 2;
        options.PublishUserId = true;
        options.CustomRoomProperties["Room_ID"] = event;
        options.CustomRoomPropertiesForLobby = {"Room_ID"};
        return options;
    }

    void Step() {
        NetTime::Set(time = uint32_t(++frame * 1000 / 60));
        for (auto& guest : guests) {
            if (guest.get() == asleep) continue;
            if (&guest->client == RealtimeService::Instance) {
                AdvanceFrame();
                continue;
            }
            guest->client.Dispatch();
            guest->client.SendOutgoing();
        }
        if (lossyConnection) lossyConnection->Step(time);
        host.Step();
        if (lossyConnection) lossyConnection->Step(time);
    }
    void Run(float seconds) {
        for (int left = int(seconds * 60); left > 0; --left) Step();
    }
    template <class Happened>
    bool RunUntil(Happened&& happened, float seconds = 10) {
        for (int left = int(seconds * 60); left > 0 && !happened(); --left) Step();
        return happened();
    }

    uint64_t frame = 60 * 60 * 60 * 24 * 26;  // 26 days: the milliseconds no longer fit an int
    uint32_t time = uint32_t(frame * 1000 / 60);
    RelayHost host;
    std::unique_ptr<LossyConnection> lossyConnection;
    std::vector<std::unique_ptr<Guest>> guests;
    const Guest* asleep = nullptr;  // simulates a client whose process runs no frames
};

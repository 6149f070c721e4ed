// One step in the search for other players. A state listens to the service while it is the room's
// current one.
#pragma once

#include "game/multiplayer/MPRoom.h"

class MPRoomState : public RealtimeListener {
public:
    explicit MPRoomState(MPRoom& room) : _room(room) {}

    virtual void Begin() {}  // sends the state's request to the service

    // Requests from the game. A state that can't handle one logs an error.
    virtual void ConnectToServer(const std::string& userID, const std::string& clientVersion,
                                 bool joinRoom);
    virtual void RandomMatchmaking();
    virtual void GamesparksMatchmaking();
    virtual void SetClientPlayerReady();
    virtual void Disconnect();

protected:
    static RealtimeService& Service() { return *RealtimeService::Instance; }
    MPRoom& _room;

private:
    void Refuse(const char* operation) const;
};

class ConnectToServerState : public MPRoomState {
public:
    explicit ConnectToServerState(MPRoom& room, bool joinsAtOnce = false)
        : MPRoomState(room), _joinsAtOnce(joinsAtOnce) {}
    void Begin() override;
    void ConnectToServer(const std::string& userID, const std::string& clientVersion,
                         bool joinRoom) override;
    void RandomMatchmaking() override;
    void GamesparksMatchmaking() override;
    void OnConnectedToMaster() override;

private:
    void ConnectAndJoin();
    const bool _joinsAtOnce;  // for a room that has lost its connection
    bool _joinRoomOnConnected = false;
};

class ConnectedToMasterState : public MPRoomState {
public:
    using MPRoomState::MPRoomState;
    void RandomMatchmaking() override;
    void GamesparksMatchmaking() override;
};

// Finds the nearest region, for when the backend picks the room.
class PingMasterServersState : public MPRoomState {
public:
    using MPRoomState::MPRoomState;
    void Begin() override;
    void OnRegionListReceived(const std::vector<RealtimeRegion>& regions) override;
    void OnDisconnected(DisconnectCause) override;
};

// Waits for the backend to pick a room.
class FindRoomGamesparkState : public MPRoomState {
public:
    using MPRoomState::MPRoomState;
    void ConnectToServer();
};

// Joins a room, first leaving the current one.
class JoiningState : public MPRoomState {
public:
    using MPRoomState::MPRoomState;
    void Begin() override;
    void Disconnect() override;
    void OnConnectedToMaster() override;
    void OnJoinedRoom() override;

protected:
    virtual void Join() = 0;
    virtual const char* Name() const = 0;

private:
    void JoinIfConnected();
};

class JoinRandomRoomState : public JoiningState {
public:
    using JoiningState::JoiningState;
    void OnJoinRandomFailed(int, const std::string&) override;

private:
    void Join() override;
    const char* Name() const override { return "RandomMatchmakingState"; }
};

class JoinRoomState : public JoiningState {
public:
    using JoiningState::JoiningState;
    void OnJoinRoomFailed(int, const std::string&) override;

private:
    void Join() override;
    const char* Name() const override { return "JoinRoomState"; }
};

class CreateRoomState : public MPRoomState {
public:
    using MPRoomState::MPRoomState;
    void Begin() override;
    void Disconnect() override;
    void OnJoinedRoom() override;  // in its own room, or one that another player has just created
};

// Waits in the room until everybody is ready.
class JoinedRoomState : public MPRoomState {
public:
    using MPRoomState::MPRoomState;
    void Begin() override;
    void SetClientPlayerReady() override;
    void Disconnect() override;
    void OnPlayerEnteredRoom(const RealtimePlayer&) override;
    void OnPlayerLeftRoom(const RealtimePlayer&) override;
    void OnPlayerPropertiesUpdate(const RealtimePlayer&, const RealtimeProperties&) override;
    void OnLeftRoom() override;

private:
    void UpdateRoomStatus();
};

class RoomReadyState : public MPRoomState {
public:
    using MPRoomState::MPRoomState;
    void Disconnect() override;
};

class DisconnectedState : public MPRoomState {
public:
    using MPRoomState::MPRoomState;
    void Begin() override;
    void Disconnect() override;
};

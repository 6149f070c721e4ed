// One search for other players, and the room that results from it. It is always in exactly one
// state; each state does its part with the service and picks the next one.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <typeindex>

#include "engine/services/RealtimeService.h"
#include "game/Enumerations.h"

class MPRoomState;

struct MPRoomData {
    std::string Region;
    std::string RoomId;  // chosen by the backend; "" for none
};

class MPRoom : public std::enable_shared_from_this<MPRoom> {
public:
    static std::shared_ptr<MPRoom> Create(const std::string& region);
    ~MPRoom();

    const int instanceId;  // for log lines
    MPRoomData RoomData;
    RealtimeRoomOptions RoomOptions;
    std::vector<RealtimeRegion> RegionList;  // nearest first

    void FindMatch(MatchmakingType matchmakingType, int maxPlayers,
                   const RealtimeProperties& customRoomProperties = {});
    void ConnectToServer(const std::string& userID, const std::string& clientVersion);
    void DisconnectFromServer();
    void SetClientPlayerReady();

    enum MatchmakingType MatchmakingType() const { return _matchmakingType; }
    int MaxPlayers() const { return _maxPlayers; }
    bool RoomIsReady() const;  // the room is full

    // Runs the callback each time the room enters exactly that state. Deregistering removes all
    // callbacks of a state.
    template <class State>
    void RegisterCallbackForState(std::function<void()> callback) {
        _stateCallbacks[typeid(State)].push_back(std::move(callback));
    }
    template <class State>
    void DeregisterCallbackForState() {
        Deregister(typeid(State));
    }

    // Called by states to move on to the next one, even while they are still being entered.
    template <class State, class... Args>
    void SetState(Args... args) {
        SetState(std::make_shared<State>(*this, args...));
    }
    // Ends the room for good: it must not be used again. May be called from one of its callbacks.
    void CleanUp();

private:
    explicit MPRoom(const std::string& region);
    void SetState(std::shared_ptr<MPRoomState> state);
    void Enter(std::shared_ptr<MPRoomState> state);
    void Retire();
    void Deregister(const std::type_info& state);

    static inline int lastInstanceId = 0;

    enum MatchmakingType _matchmakingType = MatchmakingType::Random;
    int _maxPlayers = 0;
    std::string _stateFlowDebug;
    std::map<std::type_index, std::vector<std::function<void()>>> _stateCallbacks;
    std::shared_ptr<MPRoomState> _currentState;
    std::deque<std::shared_ptr<MPRoomState>> _nextStates;
    bool _isEntering = false;
};

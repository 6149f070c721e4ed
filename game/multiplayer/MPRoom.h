// One search for other players and the room that comes of it. It is always in one state; each state
// does its part with the service and names the next one.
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

    const int instanceId;  // in log lines
    MPRoomData RoomData;
    RealtimeRoomOptions RoomOptions;
    std::vector<RealtimeRegion> RegionList;  // the nearest first

    void FindMatch(MatchmakingType matchmakingType, int maxPlayers,
                   const RealtimeProperties& customRoomProperties = {});
    void ConnectToServer(const std::string& userID, const std::string& clientVersion);
    void DisconnectFromServer();
    void SetClientPlayerReady();

    enum MatchmakingType MatchmakingType() const { return _matchmakingType; }
    int MaxPlayers() const { return _maxPlayers; }
    bool RoomIsReady() const;  // everybody who fits is there

    // Runs each time the room enters exactly that state. One call takes back all of a state.
    template <class State>
    void RegisterCallbackForState(std::function<void()> callback) {
        _stateCallbacks[typeid(State)].push_back(std::move(callback));
    }
    template <class State>
    void DeregisterCallbackForState() {
        Deregister(typeid(State));
    }

    // States ask for the next one, also while they are just being entered.
    template <class State, class... Args>
    void SetState(Args... args) {
        SetState(std::make_shared<State>(*this, args...));
    }
    // For good: the room must not be used again. Fine inside one of its callbacks.
    void CleanUp();

private:
    explicit MPRoom(const std::string& region);
    void SetState(std::shared_ptr<MPRoomState> state);
    void Enter(std::shared_ptr<MPRoomState> state);
    void Retire();
    void Deregister(const std::type_info& state);

    static inline int id = 0;  // rooms made so far

    enum MatchmakingType _matchmakingType = MatchmakingType::Random;
    int _maxPlayers = 0;
    std::string _stateFlowDebug;
    std::map<std::type_index, std::vector<std::function<void()>>> _stateCallbacks;
    std::shared_ptr<MPRoomState> _currentState;
    std::deque<std::shared_ptr<MPRoomState>> _nextStates;
    bool _isEntering = false;
};

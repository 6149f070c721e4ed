#include "game/multiplayer/MPRoom.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Mailbox.h"
#include "game/multiplayer/MPRoomState.h"

std::shared_ptr<MPRoom> MPRoom::Create(const std::string& region) {
    return std::shared_ptr<MPRoom>(new MPRoom(region));
}

MPRoom::MPRoom(const std::string& region) : instanceId(++lastInstanceId), RoomData{region, ""} {
    Enter(std::make_shared<ConnectToServerState>(*this));
}

MPRoom::~MPRoom() {
    LogInfo("<color=yellow>Destroying MPRoom</color>");
}

void MPRoom::FindMatch(enum MatchmakingType matchmakingType, int maxPlayers,
                       const RealtimeProperties& customRoomProperties) {
    _matchmakingType = matchmakingType;
    _maxPlayers = maxPlayers;
    RoomOptions = {};
    RoomOptions.MaxPlayers = maxPlayers;
    RoomOptions.PublishUserId = true;
    RoomOptions.CustomRoomProperties = customRoomProperties;
    for (const auto& [name, value] : customRoomProperties)
        RoomOptions.CustomRoomPropertiesForLobby.push_back(name);
    if (matchmakingType == MatchmakingType::Random)
        _currentState->RandomMatchmaking();
    else
        _currentState->GamesparksMatchmaking();
}

void MPRoom::ConnectToServer(const std::string& userID, const std::string& clientVersion) {
    _currentState->ConnectToServer(userID, clientVersion, false);
}
void MPRoom::DisconnectFromServer() {
    _currentState->Disconnect();
}
void MPRoom::SetClientPlayerReady() {
    _currentState->SetClientPlayerReady();
}

bool MPRoom::RoomIsReady() const {
    return int(RealtimeService::Instance->Room().Players.size()) == _maxPlayers;
}

void MPRoom::Deregister(const std::type_info& state) {
    if (_stateCallbacks.erase(state) == 0)
        LogInfo("DeregisterCallbackForState:Could not find any callbacks for ",
                FindClass(state)->ShortName());
}

void MPRoom::SetState(std::shared_ptr<MPRoomState> state) {
    _nextStates.push_back(std::move(state));
    if (_isEntering) return;
    std::shared_ptr<MPRoom> self = shared_from_this();  // a callback may release the room
    _isEntering = true;
    while (!_nextStates.empty()) {
        std::shared_ptr<MPRoomState> next = std::move(_nextStates.front());
        _nextStates.pop_front();
        std::string_view name = ClassOf(*next)->ShortName();
        LogInfo("<color=yellow>Room ", instanceId, "-Switching room state from ",
                ClassOf(*_currentState)->ShortName(), " to ", name, "</color>");
        _stateFlowDebug += Text(name, "->");
        LogInfo("<color=yellow>", _stateFlowDebug, "</color>");
        Retire();
        Enter(next);
        auto callbacks = _stateCallbacks.find(typeid(*next));
        if (callbacks == _stateCallbacks.end()) continue;
        for (const auto& callback : std::vector(callbacks->second))
            Guarded(nullptr, "a callback for a room state", callback);
    }
    _isEntering = false;
}

void MPRoom::Enter(std::shared_ptr<MPRoomState> state) {
    _currentState = std::move(state);
    RealtimeService::Instance->AddListener(_currentState.get());
    _currentState->Begin();
}

// Destroys the old state later, since it may be the one that has called SetState.
void MPRoom::Retire() {
    RealtimeService::Instance->RemoveListener(_currentState.get());
    Mailbox::Post([last = std::move(_currentState)] {});
}

void MPRoom::CleanUp() {
    _stateCallbacks.clear();
    _nextStates.clear();
    if (_currentState) Retire();
}

#include "game/multiplayer/MultiplayerManager.h"

#include "engine/Scenes.h"
#include "game/multiplayer/MPMatch.h"

MultiplayerManager MultiplayerManager::Instance;

void MultiplayerManager::Init(const std::string& userID, const std::string& clientVersion) {
    _userID = userID;
    _clientVersion = clientVersion;
}

std::shared_ptr<MPRoom> MultiplayerManager::CreateRoom(const std::string& region) const {
    return MPRoom::Create(region);
}

MPMatch* MultiplayerManager::CreateMatch(const std::shared_ptr<MPRoom>& room) {
    _currentMatch = Scenes::NewObject("MPMatch")->Add<MPMatch>();
    _currentMatch->SetMPRoom(room);
    return _currentMatch.Get();
}

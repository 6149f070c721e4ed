// Holds this player's network identity, and creates rooms and matches.
#pragma once

#include "engine/Object.h"
#include "game/multiplayer/MPRoom.h"

class MPMatch;

class MultiplayerManager {
public:
    static MultiplayerManager Instance;

    void Init(const std::string& userID, const std::string& clientVersion);
    std::shared_ptr<MPRoom> CreateRoom(const std::string& region) const;
    MPMatch* CreateMatch(const std::shared_ptr<MPRoom>& room);

    const std::string& UserId() const { return _userID; }
    const std::string& ClientVersion() const { return _clientVersion; }
    Ref<MPMatch> CurrentMatch() const { return _currentMatch; }

private:
    std::string _userID, _clientVersion;  // only players with the same version are matched
    Ref<MPMatch> _currentMatch;           // the latest one
};

// Who this player is to the others, and where their rooms and matches begin.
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
    std::string _userID, _clientVersion;  // only players with the same version meet
    Ref<MPMatch> _currentMatch;           // the one made last
};

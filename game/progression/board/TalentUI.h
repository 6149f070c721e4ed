// No scene of the game uses these: talents on an older board, connected by lines. Acquiring one
// unlocks its neighbours.
#pragma once

#include <vector>

#include "game/progression/board/BoardTalent.h"

class TalentConnection : public Component {
public:
    void ActivateConnection() { _isConnectionActive = true; }
    void DeactivateConnection() { _isConnectionActive = false; }

protected:
    void OnFrame() override;

private:
    Ref<CanvasGroup> _activeConnection;  // the lit version of the line
    bool _isConnectionActive = false;
};

class TalentUI : public BoardTalent {
public:
    TalentUI() { deselectSpeed = 5; }

    bool IsLocked = true;

    void SetTalentAquiredImage() { IsTalentAcquired = true; }
    void ActivateConnectionsToNeighbours();
    void ResetTalent();

protected:
    void OnFrame() override;

private:
    std::vector<Ref<TalentUI>> Neighbours;
    std::vector<Ref<TalentConnection>> ConnectionsToNeighbours;
};

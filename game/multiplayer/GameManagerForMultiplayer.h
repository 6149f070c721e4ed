// Coordinates two clients in one run.
#pragma once

#include "engine/Component.h"
#include "game/multiplayer/NetworkView.h"

class GameManagerForMultiplayer : public Component {
public:
    static inline Ref<GameManagerForMultiplayer> Instance;

    Ref<class NetworkView> photonView;
    bool FakePlayerTriggerAutoMove = false;  // the partner has passed the gate
    bool OtherPlayerLeftRoom = false;
    bool RpcForLoadLvlResived = false;
    bool OtherPlayerDontHaveRevive = false;
    bool RequestedLevelUpStatus = false;
    void StartCoroutineWaitFakeBeAlive() {}  // then the level changes
};

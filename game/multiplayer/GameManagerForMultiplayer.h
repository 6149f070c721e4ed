// Coordinates two clients in one run. There is none until two can play together.
#pragma once

#include "engine/Component.h"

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

// Keeps two clients in step through one run: when both change the level, wait for each other and go
// on alone. The first one stays for the whole run; later levels bring copies that remove
// themselves.
#pragma once

#include <map>

#include "engine/Component.h"
#include "engine/services/RealtimeService.h"

class NetworkView;

class GameManagerForMultiplayer : public Component, public RealtimeListener {
public:
    static inline Ref<GameManagerForMultiplayer> Instance;

    Ref<NetworkView> photonView;
    bool FakePlayerTriggerAutoMove = false;  // the partner has passed the gate
    bool OtherPlayerLeftRoom = false;
    bool IfIBeenMaster = false;
    bool RpcForLoadLvlResived = false;  // the level is being changed
    bool OtherPlayerDontHaveRevive = false;
    bool RequestedLevelUpStatus = false;

    void StartCoroutineWaitFakeBeAlive();  // then the level changes
    static void LeaveRoom();               // then end screens may close
    bool GetCanLevelUpStatus() const;
    void AskForLevelUp();      // the master's: the choice opens when both can choose
    void TellLevelUpStatus();  // to the master: whoever stands up again can choose again
    void StopHandshakeCoroutine();

    // Told by the other client.
    void StartFakeFadeAnim();       // both go to black
    void SyncFakeFadeAnimFinish();  // the other one is there
    void SyncPauseLevelLoad();      // it has loaded the next level, and waits
    void OtherPlayerReceiveLoadRPC();
    void SyncAppFocus(bool isBack);
    void SyncNoMoreRevivesLeft();
    void RequestLevelUpStatus();
    void LevelUpHandshake(bool canLevelUp, int actor);
    void ShowLevelUpScreen();
    void SendSelectedLevelUp();
    void AttackAuraTalent(int amount);
    void MaxHPAuraTalent(int amount);

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPlayerLeftRoom(const RealtimePlayer&) override;
    void OnDisconnected(DisconnectCause cause) override;

private:
    Routine WaitForFakeToBeAlive();
    Routine WaitForMasterToFininishFadeFakeAnim();
    Routine LeavingRoom();
    void GoOnAlone();

    void StartHandshakeCoroutine();
    Routine HandshakeChecker();
    bool CanAllLevelUp() const;

    std::map<int, bool> levelUpHandshakeList;  // what the other players have told, by actor
    RoutineHandle handshakeCoroutine;
    int _maxPlayersInRoom = 0;
    bool _isPartnerAway = false;  // and this client waits for it
};

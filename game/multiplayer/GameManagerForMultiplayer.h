// Keeps two clients in step during a run. The first instance lasts for the whole run; later levels
// bring copies that remove themselves.
//   GameManagerForMultiplayer.cpp  set-up, and the change from level to level
//   LevelUpsTogether.cpp           choosing skills at the same time
//   EncountersTogether.cpp         bosses and mines that both players must see
//   PartnerAbsence.cpp             a partner who is away for a moment, or for good
#pragma once

#include <map>

#include "engine/Component.h"
#include "engine/services/RealtimeService.h"
#include "game/Enumerations.h"

class NetworkView;

struct AvailabilityClass {  // whether another player is present
    int actor = 0;
    int LastSeenTimestamp = 0;  // the room's time, in milliseconds
    bool status = false;        // present, with the game in the foreground
    int PhotonViewID = 0;       // of the player's hero
};

class GameManagerForMultiplayer : public Component, public RealtimeListener {
public:
    static inline Ref<GameManagerForMultiplayer> Instance;

    Ref<NetworkView> photonView;
    bool FakePlayerTriggerAutoMove = false;  // the partner has gone through the gate
    bool OtherPlayerLeftRoom = false;
    bool IfIBeenMaster = false;
    bool RpcForLoadLvlResived = false;  // a level change is under way
    bool OtherPlayerDontHaveRevive = false;
    bool RequestedLevelUpStatus = false;
    std::vector<AvailabilityClass> PlayerAvailabilityStatus;

    void StartCoroutineWaitFakeBeAlive();  // changes the level once the partner is alive
    static void LeaveRoom();               // end screens may close once the room has been left
    bool GetCanLevelUpStatus() const;
    bool CanChooseAlone() const;   // once the partner has left
    void StartLevelUpHandshake();  // master only: opens the choice when both can choose
    void SendLevelUpStatus();      // to the master; sent again after a revival
    void StopHandshakeCoroutine();
    void SendAvailabilityStatus(bool status);
    // One of the players has been away for too long: both continue alone.
    void PartWays();

    // Called by the other client.
    void StartFakeFadeAnim();       // both fade to black
    void SyncFakeFadeAnimFinish();  // the other client's screen is black
    void SyncPauseLevelLoad();      // the other client has loaded the next level, and waits
    void OtherPlayerReceiveLoadRPC();
    void SyncAppFocus(bool isBack);
    void SyncNoMoreRevivesLeft();
    void ReceiveAvailabilityStatus(int actor, bool status, int time, int viewId);
    void AttackAuraTalent(int amount);
    void MaxHPAuraTalent(int amount);

    void RequestLevelUpStatus();
    void LevelUpHandshake(bool canLevelUp, int actor);
    void ShowLevelUpScreen();
    void SendSelectedLevelUp();
    void HideLevelUpPanel(int actor);
    void ShowChoseTimer();
    void SyncMultipleLEvelUpScrre();

    void SyncBossRandomIndex(int index);
    void SyncBlastStepSkill(float lifetime, int viewId);

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override { DetectPartnerTimeout(); }
    void OnEnable() override;
    void OnDisable() override;
    void OnApplicationPause(bool isPaused) override;
    void OnObserved(int, const Value&) override { _silence = 0; }
    void OnPlayerLeftRoom(const RealtimePlayer&) override;
    void OnDisconnected(DisconnectCause cause) override;

private:
    Routine WaitForFakeToBeAlive();
    Routine WaitForMasterToFininishFadeFakeAnim();
    Routine LeavingRoom();
    void ContinueAlone(bool isConnectionLost = false);
    void DetectPartnerTimeout();
    void HoldForPartner(bool isAway);

    void StartHandshakeCoroutine();
    Routine HandshakeChecker();
    bool CanAllLevelUp() const;
    Routine FindBossSelector(int index);

    std::map<int, bool> levelUpHandshakeList;  // the other players' answers, by actor
    RoutineHandle handshakeCoroutine;
    int _maxPlayersInRoom = 0;
    bool _isPartnerAway = false;  // so this client is waiting
    bool _hasPartnerMinimised = false;
    float _silence = 0;  // seconds since the partner's last state
    int _leftAt = 0;     // when this player minimised the game
    bool _isAway = false;
};

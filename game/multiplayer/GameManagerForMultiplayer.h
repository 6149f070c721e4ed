// Keeps two clients in step through one run. The first one stays for the whole run; later levels
// bring copies that remove themselves.
//   GameManagerForMultiplayer.cpp  its life, and the way from level to level
//   LevelUpsTogether.cpp           choosing skills at the same time
//   EncountersTogether.cpp         wheels, bosses, mines and waves that both shall see
//   PartnerAbsence.cpp             a partner who is away for a moment, or for good
#pragma once

#include <map>

#include "engine/Component.h"
#include "engine/services/RealtimeService.h"
#include "game/Enumerations.h"

class NetworkView;

struct AvailabilityClass {  // of another player
    int actor = 0;
    int LastSeenTimestamp = 0;  // the room's time, in milliseconds
    bool status = false;        // there, and not away from the game
    int PhotonViewID = 0;       // of its hero
};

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
    std::vector<AvailabilityClass> PlayerAvailabilityStatus;

    void StartCoroutineWaitFakeBeAlive();  // then the level changes
    static void LeaveRoom();               // then end screens may close
    bool GetCanLevelUpStatus() const;
    bool CanChooseAlone() const;  // the skill for which the partner has not waited
    void AskForLevelUp();         // the master's: the choice opens when both can choose
    void TellLevelUpStatus();     // to the master: whoever stands up again can choose again
    void StopHandshakeCoroutine();
    void SendAvailabilityStatus(bool status);
    // The partner has been away for too long, or this player has: each goes on for itself.
    void PartWays();

    // Told by the other client.
    void StartFakeFadeAnim();       // both go to black
    void SyncFakeFadeAnimFinish();  // the other one is there
    void SyncPauseLevelLoad();      // it has loaded the next level, and waits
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
    void OnFrame() override { NoticeSilence(); }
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
    void GoOnAlone(bool isCutOff = false);
    void NoticeSilence();
    void HoldForPartner(bool isAway);

    void StartHandshakeCoroutine();
    Routine HandshakeChecker();
    bool CanAllLevelUp() const;
    Routine FindBossSelector(int index);

    std::map<int, bool> levelUpHandshakeList;  // what the other players have told, by actor
    RoutineHandle handshakeCoroutine;
    int _maxPlayersInRoom = 0;
    bool _isPartnerAway = false;    // and this client waits for it
    bool _isPartnerSilent = false;  // he has not told why
    float _silence = 0;             // seconds since he was heard
    int _leftAt = 0;                // when this player left the game
    bool _isAway = false;
};

// Last man standing: both players face the same waves, and need each other until one of them falls.
// Alone or with the bot, the player also wins by holding out for long enough.
#pragma once

#include "game/modes/RivalControl.h"

class EnemyParameters;

struct EnemyParametersScaleData {  // growth in percent, multiplied by StageRestartCount
    int HpToScalePercentage = 0, BaseDamagePercetage = 0;
};

class LastManStandingController : public RivalControl {
public:
    static constexpr int RestartsToWin = 2;

    int StageRestartCount = 0;  // how many times the enemies have become stronger

    void InitializeLevelParameters() override;
    bool IsStageFinished() const override;
    bool HasWaves() const override { return true; }

    // Fallen players aren't offered a revive automatically, but can get one while others still
    // fight for the prize.
    void RevieveScreenOpen() override;
    void OnRevive() override;
    void ReviveResponseCallback(const BackendReply& reply);
    void StandUp() override;

    // Allows the app up to three seconds in the background. Nothing in the game calls this:
    // OnApplicationPause() ends the match at once.
    void OnPauseStatusChange(bool pause);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationQuit() override;

private:
    void Scale(EnemyParameters& stats) const;

    int _pauseTimestamp = 0;
    EnemyParametersScaleData ScaleData;
    std::vector<Skills> SkillsToRemove;  // from the level-up offers
};

// Starts the match for both players at the same moment.
class LastManStantingNetworking : public Component {
public:
    bool GameCanStart = false;

    // Remote calls from the other clients.
    void ReadySyncReceive() { ++_playerReadyCount; }
    void GameStartTimestampSend(int stamp);

protected:
    void OnFirstFrame() override;

private:
    Routine WaitForPlayers();

    int _playerReadyCount = 0;  // not counting the local player
};

// Last man standing: the same waves for both, who need each other until one of them falls. Alone or
// beside the bot one has also won when one has held out for long enough.
#pragma once

#include "game/modes/RivalControl.h"

class EnemyParameters;

struct EnemyParametersScaleData {  // percent for each time that the enemies have grown
    int HpToScalePercentage = 0, BaseDamagePercetage = 0;
};

class LastManStandingController : public RivalControl {
public:
    static constexpr int RestartsToHoldOut = 2;

    int StageRestartCount = 0;  // how often the enemies have grown

    void InitializeLevelParameters() override;
    bool IsStageFinished() const override;
    bool HasWaves() const override { return true; }

    // Whoever falls is not asked, but may be let up again as long as others fight for the prize.
    void RevieveScreenOpen() override;
    void OnRevive() override;
    void ReviveResponseCallback(const BackendReply& reply);
    void GetUp() override;

    // The player looks away from the match, or back. After three seconds it is lost.
    void OnPauseStatusChange(bool pause);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationQuit() override;

private:
    void Scale(EnemyParameters& stats) const;

    int _pauseTimestamp = 0;
    EnemyParametersScaleData ScaleData;
    std::vector<Skills> SkillsToRemove;  // from what level-ups offer
};

// Lets both players begin at the same moment.
class LastManStantingNetworking : public Component {
public:
    bool GameCanStart = false;

    // Told by the other clients.
    void ReadySyncReceive() { ++_playerReadyCount; }
    void GameStartTimestampSend(int stamp);

protected:
    void OnFirstFrame() override;

private:
    Routine WaitForPlayers();

    int _playerReadyCount = 0;  // of the others
};

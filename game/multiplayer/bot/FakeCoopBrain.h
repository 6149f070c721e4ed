// Decides where the bot partner goes and whom it fights. The bot adds it to its own object.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "game/Enumerations.h"

class FakeCoopPlayer;
struct ThreatForFakeCoop;

class FakeCoopBrain : public Component {
public:
    FakeCoopPlayerState CurrentState = FakeCoopPlayerState::Idle;
    FakeCoopPlayerState PrevState = FakeCoopPlayerState::Idle;  // before a pause or going down
    float CurrentThreatTimeCheck = 0;  // seconds until it looks for threats again
    bool Waiting = true;               // stays where it is when no enemies are left
    bool EndState = false;             // the stage is over

    void ChangeBehaviourState(FakeCoopPlayerState state);
    void ChangeGamePauseState(bool isPaused);

    // Called as the run progresses.
    void OnStageStart();
    void OnLevelParametersInitialize();
    void OnStageEnd();

    // Called by the bot's states, frame by frame.
    void ThreatDetection();
    void MoveToLineOfSight(const SceneObject& enemy);
    void SearchForVisibleEnemy();

protected:
    void OnCreate() override;

private:
    Routine CheckForBoss();
    Routine ResumeFight();

    static bool Threatens(const SceneObject& danger, const ThreatForFakeCoop& threat,
                          Vector3 position);
    int CountThreats(Vector3 position) const;
    float GetPositionCost(Vector3 position) const;
    bool Escape(const SceneObject& danger, const ThreatForFakeCoop& threat);
    void ForgetThreats(bool hasMoved);

    Ref<FakeCoopPlayer> bot;
    float defaultThreatTime = 0;
};

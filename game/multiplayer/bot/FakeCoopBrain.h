// Decides where the bot partner goes and whom it fights. The bot makes it, on its own object.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "game/Enumerations.h"

class FakeCoopPlayer;

class FakeCoopBrain : public Component {
public:
    FakeCoopPlayerState CurrentState = FakeCoopPlayerState::Idle;
    FakeCoopPlayerState PrevState = FakeCoopPlayerState::Idle;  // before a pause, or its death
    float CurrentThreatTimeCheck = 0;  // seconds until it looks for threats again
    bool Waiting = false;              // the stage is over, and it does not walk yet
    bool EndState = false;             // the stage is over

    void ChangeBehaviourState(FakeCoopPlayerState) {}
    void ChangeGamePauseState() {}  // the stage's pause has begun or ended

    // What the run tells.
    void OnStageStart() {}
    void OnLevelParametersInitialize() {}
    void OnStageEnd() {}

    // What the bot's states ask for, frame by frame.
    void LookAtEnemy() {}
    void ThreatDetection() {}
    void FindClosestEnemy() {}
    void SearchForVisibleEnemy() {}
};

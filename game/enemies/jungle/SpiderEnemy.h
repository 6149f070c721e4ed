// Beety: walks a few tiles at a time and hurts whoever touches it.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/stage/sound/SoundLoop.h"

class SpiderEnemy : public MatrixMovingEnemies {
public:
    void BeetleMoveSound();  // each step of the clip
    void SyncBettyMove(bool isWalking);

protected:
    const char* MoveCall() const override { return "SyncBettyMove"; }

private:
    SoundLoop mirroredSteps;
};

// Leaves prints to the left and to the right.
class BugEnemyFootstepEffect : public Component {
public:
    float FootStepsRepeatRate = 0.25f;

protected:
    void OnFirstFrame() override { StartRoutine(LeaveFootprints()); }

private:
    Routine LeaveFootprints();
};

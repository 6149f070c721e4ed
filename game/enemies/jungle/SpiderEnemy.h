// Beety: walks a few tiles at a time and damages players who touch it.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/stage/sound/SoundLoop.h"

class SpiderEnemy : public MatrixMovingEnemies {
public:
    void BeetleMoveSound();  // called by the animation at each step
    void SyncBettyMove(bool isWalking);

protected:
    const char* MoveCall() const override { return "SyncBettyMove"; }

private:
    SoundLoop mirroredSteps;
};

// Leaves footprints, left and right in turn.
class BugEnemyFootstepEffect : public Component {
public:
    float FootStepsRepeatRate = 0.25f;

protected:
    void OnFirstFrame() override { StartRoutine(LeaveFootprints()); }

private:
    Routine LeaveFootprints();
};

// No scene of the game uses this: two wheels in one. The player spins the inner one; the outer one
// has a field for each stage, which lights up when that stage is finished.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/wheels/WheelSpin.h"

class Animator;
class Rect;

struct ModificatorWheel {
    Ref<Rect> WheelRect;
    int NumOfFields = 8;
    int NumOfCirlces = 4;  // full turns per spin
    WheelSpin::Direction WheelDirection = WheelSpin::Direction::Clockwise;
    bool Testing = false;  // for developers: no prize, and R turns it to a random field
};

struct StageWheel {
    Ref<Rect> WheelRect;
    std::vector<Ref<Animator>> StageImages;  // one for each field
    float FadeInAnim = 0.4f;                 // seconds until a finished field is lit
    int NumOfFields = 8;
    WheelSpin::Direction WheelDirection = WheelSpin::Direction::CounterClockwise;
    Ref<Animator> Anim;  // tilts the wheel while the inner one spins
    float AnimSpeed = 1;
    bool Testing = false;  // for developers: S finishes a stage
};

struct ArrowStuff {
    Ref<Rect> ArrowRect;
    float ArrowMoveRange = 50, ArrowMoveMultiplayer = 12, ArrowPeriod = 1;
};

class DestroyAnimationEvent : public Component {  // removes the prize at the end of its animation
public:
    void DestroyObject();
};

class SpinningWheel : public Component {
public:
    void SpinningWheelButton();
    void FinishStageChecker();  // marks one more stage; after the last one, clears them all

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void CheckContent(ContentReport& report) const override;
    void PrepareModificatorWheel();
    void SpinTheWheel();
    void ArrowMoveCalculation();
    void GetReward();
    int FieldAt(int order) const;
    Routine CompleteStage();

    Template<> ModificatorPopUpPrefab, flash;
    Ref<SceneObject> _modificatorPopUpSpawnPos;
    ModificatorWheel _modificatorWheel;
    StageWheel _stageWheel;
    ArrowStuff _arrowStuff;

    WheelSpin spin;
    WheelPointer pointer;
    int finishedStages = 0;
};

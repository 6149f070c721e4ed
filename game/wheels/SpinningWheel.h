// No scene of the game uses this: two wheels in one. The player spins the inner one, and the outer
// one has a field for each stage, which turns on when a stage is finished.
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
    int NumOfCirlces = 4;  // whole turns of a spin
    WheelSpin::Direction WheelDirection = WheelSpin::Direction::Clockwise;
    bool Testing = false;  // for the game's makers: no prize, and R turns it somewhere
};

struct StageWheel {
    Ref<Rect> WheelRect;
    std::vector<Ref<Animator>> StageImages;  // one for each field
    float FadeInAnim = 0.4f;                 // seconds until a finished field is lit
    int NumOfFields = 8;
    WheelSpin::Direction WheelDirection = WheelSpin::Direction::CounterClockwise;
    Ref<Animator> Anim;  // tilts it while the inner one spins
    float AnimSpeed = 1;
    bool Testing = false;  // for the game's makers: S finishes a stage
};

struct ArrowStuff {
    Ref<Rect> ArrowRect;
    float ArrowMoveRange = 50, ArrowMoveMultiplayer = 12, ArrowPeriod = 1;
};

class DestroyAnimationEvent : public Component {  // its prize goes when it has been seen
public:
    void DestroyObject();
};

class SpinningWheel : public Component {
public:
    void SpinningWheelButton();
    void FinishStageChecker();  // one more; after the last one all begin anew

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

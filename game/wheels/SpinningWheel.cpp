#include "game/wheels/SpinningWheel.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Developer.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Rect.h"
#include "engine/sound/Sound.h"
#include "game/wheels/SpinnerParts.h"

DESCRIBE(ModificatorWheel, void, WheelRect, NumOfFields, NumOfCirlces, WheelDirection, Testing)
DESCRIBE(StageWheel, void, WheelRect, StageImages, FadeInAnim, NumOfFields, WheelDirection, Anim,
         AnimSpeed, Testing)
DESCRIBE(ArrowStuff, void, ArrowRect, ArrowMoveRange, ArrowMoveMultiplayer, ArrowPeriod)
DESCRIBE(DestroyAnimationEvent, Component, DestroyObject)
DESCRIBE(SpinningWheel, Component, ModificatorPopUpPrefab, flash, _modificatorWheel, _stageWheel,
         _arrowStuff, SpinningWheelButton)

static constexpr float SpinTime = 3.5f;  // seconds

void DestroyAnimationEvent::DestroyObject() {
    object->Destroy();
}

void SpinningWheel::CheckContent(ContentReport& report) const {
    report.Check(_modificatorWheel.NumOfFields > 1 && _stageWheel.NumOfFields > 1,
                 "NumOfFields of both wheels must be above 1");
    report.Check(int(_stageWheel.StageImages.size()) >= _stageWheel.NumOfFields,
                 "StageImages of _stageWheel needs an entry for each field");
}

void SpinningWheel::OnFirstFrame() {
    _modificatorPopUpSpawnPos = Scenes::Find("ModificatorPopUpPrefabSpawnPos");
    pointer.Begin(*_arrowStuff.ArrowRect->object);
    PrepareModificatorWheel();
}

// Turns it to a random field.
void SpinningWheel::PrepareModificatorWheel() {
    int fields = _modificatorWheel.NumOfFields;
    int angle = Chance().Range(0, fields) * WheelSpin::FieldAngle(fields);
    WheelSpin::Turn(*_modificatorWheel.WheelRect->object,
                    WheelSpin::Signed(_modificatorWheel.WheelDirection, float(angle)));
}

void SpinningWheel::SpinningWheelButton() {
    spin.Start(WheelSpin::AngleOf(*_modificatorWheel.WheelRect->object),
               WheelSpin::Signed(_modificatorWheel.WheelDirection,
                                 float(360 * _modificatorWheel.NumOfCirlces)),
               SpinTime);
    _stageWheel.Anim->SetBool("Tilt", true);
}

void SpinningWheel::OnFrame() {
    if (_modificatorWheel.Testing && Developer::KeyWentDown(Key::R)) PrepareModificatorWheel();
    if (_stageWheel.Testing && Developer::KeyWentDown(Key::S)) FinishStageChecker();
    if (spin.IsRunning()) SpinTheWheel();
}

void SpinningWheel::SpinTheWheel() {
    float before = spin.Progress();
    bool isOver = !spin.Advance();
    _stageWheel.Anim->speed =
        FrameTime() * (spin.Progress() - before) * _stageWheel.AnimSpeed * 1000;
    ArrowMoveCalculation();
    WheelSpin::Turn(*_modificatorWheel.WheelRect->object, spin.Angle());
    if (!isOver) return;
    _stageWheel.Anim->SetBool("Tilt", false);
    _stageWheel.Anim->speed = 1;
    if (!_modificatorWheel.Testing) GetReward();
}

void SpinningWheel::ArrowMoveCalculation() {
    float wave = std::sin(2 * Pi * _arrowStuff.ArrowMoveMultiplayer * spin.Progress() /
                          _arrowStuff.ArrowPeriod);
    if (pointer.Swing(*_arrowStuff.ArrowRect->object, wave, _arrowStuff.ArrowMoveRange) ==
        WheelPointer::Turn::Down)
        Sound::Play("WheelSpin");
}

void SpinningWheel::GetReward() {
    ShowOnWheel(flash, *_modificatorPopUpSpawnPos);
    Create(ModificatorPopUpPrefab, _modificatorPopUpSpawnPos.Get());
}

// Counted against the rotation, so that the next field turns to the top.
int SpinningWheel::FieldAt(int order) const {
    int fields = _stageWheel.NumOfFields;
    return _stageWheel.WheelDirection == WheelSpin::Direction::CounterClockwise
               ? order
               : (fields - order) % fields;
}

void SpinningWheel::FinishStageChecker() {
    if (finishedStages == _stageWheel.NumOfFields) {
        for (auto& image : _stageWheel.StageImages) image->SetBool("FadeIn", false);
        finishedStages = 0;
        return;
    }
    _stageWheel.StageImages[size_t(FieldAt(finishedStages++))]->SetBool("FadeIn", true);
    StartRoutine(CompleteStage());
}

Routine SpinningWheel::CompleteStage() {
    co_await Seconds(_stageWheel.FadeInAnim);
    SceneObject& ring = *_stageWheel.WheelRect->object;
    float from = WheelSpin::AngleOf(ring);
    float field = float(WheelSpin::FieldAngle(_stageWheel.NumOfFields));
    WheelSpin turn;
    turn.Start(from, from + WheelSpin::Signed(_stageWheel.WheelDirection, field), 1);
    while (turn.IsRunning()) {
        turn.Advance();
        WheelSpin::Turn(ring, turn.Angle());
        co_await NextFrame();
    }
}

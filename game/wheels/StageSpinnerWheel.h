// The menu's wheels: the chapter's stages around its planet, and in the middle the wheel that can
// start a run.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/Enumerations.h"
#include "game/wheels/WheelSpin.h"

class Animator;
class ModificatorSpinnerWheel;
class Rect;
class SpinnerWarpPortal;

enum class AnimationEventType { Trigger = 0, Bool = 1, Float = 2 };

// An animation that plays at a certain moment of a spin.
struct AnimationsPlayer {
    std::string EventName;  // the parameter to set
    Ref<Animator> Controler;
    AnimationEventType EventType = AnimationEventType::Trigger;
    ::MomentType MomentType = ::MomentType::ButtonClick;
};

// What a field of the inner wheel stands for, despite the name.
struct OuterSegmentModificatorInfo {
    int SegmentNumber = 0;
    Modificators ModificatorID{};
    Ref<Rect> Icon;
};

// The two looks of a stage's number, and the mark of a finished stage.
struct AllFieldsState {
    std::vector<Ref<SceneObject>> FieldState;
};

class MenuSpinnerWheelControler : public Component {
public:
    static inline Ref<MenuSpinnerWheelControler> Instance;

    Ref<ModificatorSpinnerWheel> ModificatorWheel;
    std::vector<::OuterSegmentModificatorInfo> OuterSegmentModificatorInfo;
    Ref<Animator> MenuFadeAnimator;  // the black fade before the planet map
    float MenuFadeOut = 0.35f;       // seconds until the screen is black

    void PlayAnimationsEffect(MomentType moment);  // only on visible objects
    void StopAnimationEffect(MomentType moment);
    void StartWarpPortal();  // unless a prize is shown first, whose clip then opens it
    void InstantiatePortal();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine Hum();  // of the portal
    Routine ShowAgain();

    Template<SpinnerWarpPortal> _portalPrefab;
    Ref<Rect> _parentTransform;  // where the portal opens
    std::vector<AnimationsPlayer> _animationsPlayer;
    Ref<SceneObject> _spinnerGroupHolder;

    Ref<SceneObject> _portalGO;
};

class StageSpinnerWheel : public Component {
public:
    static inline bool ChangeStageTutorialFinish = false;  // a tutorial has just ended

    void DelayFadeInAnimOnMenu();   // fades to the planet map
    void PrepareWheel(int length);  // turns the wheel by that many fields
    void DisableAllStageNumbers();  // marks every stage as finished

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void CheckContent(ContentReport& report) const override;
    void ShowPlanet();
    void ShowStages(int finishedStages);
    Routine LoadMap();
    void TestMapFlight();
    void TestSpin();

    Ref<Rect> _wheelRect;
    int _numOfFields = 9;
    std::vector<AllFieldsState> _allFieldsState;
    int _currentStageChecker = 0;  // the field on top

    int _numberOfCicles = 3;      // full turns per spin
    float _wheelRotateSpeed = 3;  // seconds
    WheelSpin spin;
};

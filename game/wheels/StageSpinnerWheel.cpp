#include "game/wheels/StageSpinnerWheel.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Developer.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Rect.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/wheels/ModificatorSpinnerWheel.h"
#include "game/wheels/SpinnerParts.h"

DESCRIBE_ENUM(AnimationEventType, Trigger, Bool, Float)
DESCRIBE(AnimationsPlayer, void, EventName, Controler, EventType, MomentType)
DESCRIBE(OuterSegmentModificatorInfo, void, SegmentNumber, ModificatorID, Icon)
DESCRIBE(AllFieldsState, void, FieldState)
DESCRIBE(MenuSpinnerWheelControler, Component, ModificatorWheel, OuterSegmentModificatorInfo,
         MenuFadeAnimator, MenuFadeOut, _portalPrefab, _parentTransform, _animationsPlayer,
         _spinnerGroupHolder, StartWarpPortal)
DESCRIBE(StageSpinnerWheel, Component, _wheelRect, _numOfFields, _allFieldsState, _numberOfCicles,
         _wheelRotateSpeed, PrepareWheel, DisableAllStageNumbers)
STARTS_OVER(StageSpinnerWheel, ChangeStageTutorialFinish)

void MenuSpinnerWheelControler::OnCreate() {
    if (!Instance) Instance = this;
    for (AnimationsPlayer& player : _animationsPlayer) player.Controler->SetEnabled(false);
}

// No fade when the game has just started.
void MenuSpinnerWheelControler::OnFirstFrame() {
    if (std::exchange(GameSettings::DisableFadeInMenuOnGameStart, false) && MenuFadeAnimator)
        MenuFadeAnimator->object->SetActive(false);
}

static bool IsVisible(const SceneObject& object) {
    auto* group = object.Get<CanvasGroup>();
    return group ? group->opacity > 0 : object.IsActive();
}

void MenuSpinnerWheelControler::PlayAnimationsEffect(MomentType moment) {
    for (AnimationsPlayer& player : _animationsPlayer) {
        if (player.MomentType != moment || !IsVisible(*player.Controler->object)) continue;
        player.Controler->SetEnabled(true);
        if (player.EventType != AnimationEventType::Float)
            player.Controler->SetBool(player.EventName, true);
    }
}

void MenuSpinnerWheelControler::StopAnimationEffect(MomentType moment) {
    for (AnimationsPlayer& player : _animationsPlayer) {
        if (player.MomentType != moment) continue;
        if (player.EventType == AnimationEventType::Bool)
            player.Controler->SetBool(player.EventName, false);
        player.Controler->SetEnabled(false);
    }
}

void MenuSpinnerWheelControler::StartWarpPortal() {
    if (!ModificatorWheel->GiveReward()) InstantiatePortal();
}

// The portal starts the run and pays for it, so there must never be two.
void MenuSpinnerWheelControler::InstantiatePortal() {
    if (_portalGO) return;
    SceneObject* canvas = _parentTransform->GetCanvas()->object;
    _portalGO = Create(_portalPrefab, _parentTransform->object->Position(), {}, canvas)->object;
    Sound::Play("WarpPortal");
    StartRoutine(Hum());
}

Routine MenuSpinnerWheelControler::Hum() {
    SoundHandle background = Sound::Play("WarpBackground");
    co_await Seconds(1.4f);
    background.Stop();
}

// For developers: E replays the assembly of the wheels, even where they are hidden.
void MenuSpinnerWheelControler::OnFrame() {
    if (!Developer::KeyWentDown(Key::E)) return;
    if (_portalGO) _portalGO->Destroy();
    _spinnerGroupHolder->SetActive(false);
    StartRoutine(ShowAgain());
}

Routine MenuSpinnerWheelControler::ShowAgain() {
    co_await NextFrame();
    _spinnerGroupHolder->SetActive(true);
}

void StageSpinnerWheel::CheckContent(ContentReport& report) const {
    report.Check(_numOfFields > 0, "_numOfFields must be above 0");
    for (const AllFieldsState& field : _allFieldsState)
        report.Check(field.FieldState.size() == 3,
                     "FieldState needs exactly three entries: plain, bright and done");
}

void StageSpinnerWheel::OnFirstFrame() {
    if (IsSignedIn()) {
        ShowPlanet();
        int finishedStages = GamesparksData::UserData::GetTopStage(GameSettings::ChapterToPlayID);
        ShowStages(finishedStages);
        PrepareWheel(std::min(finishedStages, _numOfFields - 1));
    }
    if (std::exchange(GameSettings::FromPlanetMapToMenuScene, false))
        MenuSpinnerWheelControler::Instance->PlayAnimationsEffect(MomentType::FinishAllStages);
}

// The first menu after a tutorial keeps the planet that the scene shows.
void StageSpinnerWheel::ShowPlanet() {
    bool comesFromTutorial =
        GameSettings::HasUnlockedNextSegment && std::exchange(ChangeStageTutorialFinish, false);
    if (comesFromTutorial) return;
    if (auto* planet = Scenes::FindFirst<PlanetOnWheel>(true)) planet->SetRightPlanetImage(false);
    GameSettings::HasUnlockedNextSegment = false;
}

void StageSpinnerWheel::DelayFadeInAnimOnMenu() {
    Animator& fade = *MenuSpinnerWheelControler::Instance->MenuFadeAnimator;
    fade.object->SetActive(true);
    fade.SetBool("FadeInBool", true);
    StartRoutine(LoadMap());
}

Routine StageSpinnerWheel::LoadMap() {
    co_await Seconds(MenuSpinnerWheelControler::Instance->MenuFadeOut);
    Scenes::Load("NewMapScene");
}

void StageSpinnerWheel::PrepareWheel(int length) {
    if (!_wheelRect) return;
    _currentStageChecker += std::max(length, 0);
    WheelSpin::Turn(*_wheelRect->object,
                    float(WheelSpin::FieldAngle(_numOfFields) * _currentStageChecker));
}

void StageSpinnerWheel::DisableAllStageNumbers() {
    ShowStages(_numOfFields);
}

// The next stage is highlighted.
void StageSpinnerWheel::ShowStages(int finishedStages) {
    enum Look { Plain, Bright, Done };
    for (int i = 0; i < int(_allFieldsState.size()); ++i) {
        Look shown = i < finishedStages ? Done : i == finishedStages ? Bright : Plain;
        for (int look : {Plain, Bright, Done})
            _allFieldsState[size_t(i)].FieldState[size_t(look)]->SetActive(look == shown);
    }
}

void StageSpinnerWheel::OnFrame() {
    if (Developer::KeyWentDown(Key::A)) TestMapFlight();
    if (Developer::KeyWentDown(Key::M)) TestSpin();
    if (!spin.IsRunning()) return;
    spin.Advance();
    WheelSpin::Turn(*_wheelRect->object, spin.Angle());
}

// The map flight that follows a won chapter.
void StageSpinnerWheel::TestMapFlight() {
    GameSettings::AutoCameraMoveOnPlanetMap = true;
    DelayFadeInAnimOnMenu();
}

void StageSpinnerWheel::TestSpin() {
    int field = Chance().Range(0, _numOfFields);
    spin.Start(0, float(WheelSpin::FieldAngle(_numOfFields) * field + 360 * _numberOfCicles),
               _wheelRotateSpeed);
}

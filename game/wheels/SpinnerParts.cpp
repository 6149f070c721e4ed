#include "game/wheels/SpinnerParts.h"

#include "engine/Describe.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Recognizers.h"
#include "engine/canvas/Rect.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Parameters.h"
#include "game/menu/ButtonControl.h"
#include "game/menu/NavigationControl.h"
#include "game/stage/RunReport.h"
#include "game/stage/SceneControl.h"

DESCRIBE(PlanetOnWheel, Component, _planetImagesArray, _planetImage)
DESCRIBE(ArrowMenuSpinnerWheel, Component, _arrowRect, _arrowMoveRange, _arrowMoveMultiplayer,
         _arrowPeriod)
DESCRIBE(MenuSpinnerHighlighter, Component, _myMaterial, _alphaRange, _alphaMultiplayer,
         _alphaPeriod)
DESCRIBE(FinishWheelAnimEvents, Component, _planetEffect, _stageWheelEffect,
         _modificatorWheelEffect, PlanetEffectInstantiateEvent, StageWheelEffectInstantiateEvent,
         ModificatorWheelEffectInstantiateEvent)
DESCRIBE(SpinnerWarpPortal, Component, LoadLvlOnAnimEvent)

void ShowOnWheel(const Template<>& effect, SceneObject& parent) {
    Create(effect, &parent)->DestroyAfter(3);
}

void PlanetOnWheel::SetRightPlanetImage(bool previous) {
    if (!IsSignedIn()) return;
    int planet = GameSettings::ChapterToPlayID - (previous ? 2 : 1);
    if (planet >= 0 && planet < int(_planetImagesArray.size()))
        _planetImage->sprite = _planetImagesArray[size_t(planet)];
}

void ArrowMenuSpinnerWheel::OnFirstFrame() {
    pointer.Begin(*_arrowRect->object);
}

void ArrowMenuSpinnerWheel::ArrowMoveCalculation(float time) {
    float wave = std::sin(2 * Pi * _arrowMoveMultiplayer * time / _arrowPeriod);
    if (pointer.Swing(*_arrowRect->object, wave, _arrowMoveRange) != WheelPointer::Turn::None)
        Sound::Play("SpinTick");
}

void MenuSpinnerHighlighter::OnFirstFrame() {
    _myMaterial->color = Color().WithAlpha(0);
}

void MenuSpinnerHighlighter::HighlighterAlphaCalculation(float time) {
    float wave = std::sin(2 * Pi * _alphaMultiplayer * time / _alphaPeriod);
    _myMaterial->color.a = Clamp01(wave * _alphaRange / 255);
}

void FinishWheelAnimEvents::ShowEffect(const Template<>& effect) {
    ShowOnWheel(effect, *object);
    Sound::Play("WheelAssembly");
}
void FinishWheelAnimEvents::PlanetEffectInstantiateEvent() {
    ShowEffect(_planetEffect);
}
void FinishWheelAnimEvents::StageWheelEffectInstantiateEvent() {
    ShowEffect(_stageWheelEffect);
}
void FinishWheelAnimEvents::ModificatorWheelEffectInstantiateEvent() {
    ShowEffect(_modificatorWheelEffect);
    SetMenuMovable(true);
}

void FinishWheelAnimEvents::SetMenuMovable(bool mayMove) {
    for (auto* recognizer : Scenes::FindAll<DragRecognizer>(true)) recognizer->SetEnabled(mayMove);
    if (NavigationControl::Instance) NavigationControl::Instance->IsEnabled = mayMove;
}

void SpinnerWarpPortal::LoadLvlOnAnimEvent() {
    StartRoutine(StartRun());
}

// Unlike the Play button, this loads the level before paying: the wheel has already checked the
// energy.
Routine SpinnerWarpPortal::StartRun() {
    co_await Seconds(1.4f);
    Scenes::FindFirst<ButtonControl>()->PrepareChapterRun();
    SceneControl::Instance->LoadScene();
    Preferences::SetInt("ModificatorToGet", -1);
    RunReport::ResendPending();
    GamesparksCommonRequests::DebitCurrency(CurrencyType::Energy, Parameters::PlayCost, "PLAY",
                                            GamesparksData::UserData::CreditDebitCurrencyResponse);
}

// Parts on and around the menu's wheels.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"
#include "engine/canvas/Sprites.h"
#include "game/wheels/WheelSpin.h"

class Image;
class Rect;

// Shows an effect over the interface for a moment.
void ShowOnWheel(const Template<>& effect, SceneObject& parent);

// The planet of the selected chapter.
class PlanetOnWheel : public Component {
public:
    void SetRightPlanetImage(bool previous);  // `previous`: that of the chapter before

private:
    std::vector<SpriteName> _planetImagesArray;  // one per chapter, the tutorial's first
    Ref<Image> _planetImage;
};

// Points at the top field; swings and ticks while the wheel turns.
class ArrowMenuSpinnerWheel : public Component {
public:
    void ArrowMoveCalculation(float time);  // progress of the spin, 0 to 1

protected:
    void OnFirstFrame() override;

private:
    Ref<Rect> _arrowRect;
    float _arrowMoveRange = 50;
    float _arrowMoveMultiplayer = 12,
          _arrowPeriod = 1;  // their quotient is the number of swings per spin
    WheelPointer pointer;
};

// A highlight over the top field; it flickers while the wheel turns.
class MenuSpinnerHighlighter : public Component {
public:
    void HighlighterAlphaCalculation(float time);

protected:
    void OnFirstFrame() override;

private:
    Ref<Image> _myMaterial;
    float _alphaRange = 150;  // of 255
    float _alphaMultiplayer = 12, _alphaPeriod = 1;
};

// The wheels are assembled one after another, each with a clang.
class FinishWheelAnimEvents : public Component {
public:
    void PlanetEffectInstantiateEvent();
    void StageWheelEffectInstantiateEvent();
    void ModificatorWheelEffectInstantiateEvent();  // the last one

    // While a wheel moves, the menu can't be scrolled and the page can't be changed.
    static void SetMenuMovable(bool mayMove);

private:
    void ShowEffect(const Template<>& effect);

    Template<> _planetEffect, _stageWheelEffect, _modificatorWheelEffect;
};

// Opens over the wheels and starts the run.
class SpinnerWarpPortal : public Component {
public:
    void LoadLvlOnAnimEvent();

private:
    Routine StartRun();
};

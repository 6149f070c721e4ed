// What stands on and around the menu's wheels.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"
#include "engine/canvas/Sprites.h"
#include "game/wheels/WheelSpin.h"

class Image;
class Rect;

// Lies on the interface for a moment.
void ShowOnWheel(const Template<>& effect, SceneObject& place);

// The planet of the chapter to play.
class PlanetOnWheel : public Component {
public:
    void SetRightPlanetImage(bool previous);  // or of the chapter before

private:
    std::vector<SpriteName> _planetImagesArray;  // of each chapter, from 1
    Ref<Image> _planetImage;
};

// Points at the field on top, swings while the wheel turns and ticks.
class ArrowMenuSpinnerWheel : public Component {
public:
    void ArrowMoveCalculation(float time);  // the part of the spin

protected:
    void OnFirstFrame() override;

private:
    Ref<Rect> _arrowRect;
    float _arrowMoveRange = 50;
    float _arrowMoveMultiplayer = 12, _arrowPeriod = 1;  // swings in a spin, and what divides them
    WheelPointer pointer;
};

// A light over the field on top; it flickers while the wheel turns.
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

// The wheels come together one after another, each with a clang.
class FinishWheelAnimEvents : public Component {
public:
    void PlanetEffectInstantiateEvent();
    void StageWheelEffectInstantiateEvent();
    void ModificatorWheelEffectInstantiateEvent();  // the last one

    // Under a wheel that moves the menu lies still, and nobody leaves the page.
    static void LetMenuMove(bool mayMove);

private:
    void ShowEffect(const Template<>& effect);

    Template<> _planetEffect, _stageWheelEffect, _modificatorWheelEffect;
};

// Opens over the wheels and leads into the run.
class SpinnerWarpPortal : public Component {
public:
    void LoadLvlOnAnimEvent();

private:
    Routine StartRun();
};

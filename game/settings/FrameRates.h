// How many pictures a second the player really sees.
#pragma once

#include "engine/Component.h"

class Label;

// Measures fights, and tells it once in a player's life: when his first chapter is done.
class FPSCounter : public Component {
protected:
    void OnFrame() override;

private:
    void Report();

    int seen = 0;         // pictures, whatever was on them
    int _fpsCounter = 0;  // pictures with enemies on them ...
    double _fpsSum = 0;   // ... and their seconds
};

// For the game's makers.
class FpsDisplay : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<Label> _fpsText, _milisecondsText;
    int seen = 0;
    double deltaTime = 0;
};

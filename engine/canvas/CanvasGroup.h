// One switch for an object of the interface and everything below it.
#pragma once

#include "engine/canvas/CanvasPart.h"

class ContentReader;
class Json;

// From exactly 0 to exactly 1: whatever is written beyond the ends stays at them, so that a fade's
// end can be compared with.
class Opacity {
public:
    Opacity(float value = 1) : value(Clamp(value)) {}
    operator float() const { return value; }
    Opacity& operator+=(float change) { return *this = value + change; }
    Opacity& operator-=(float change) { return *this = value - change; }

private:
    static float Clamp(float value) { return value > 0 ? std::min(value, 1.0f) : 0; }
    float value;
};
void ReadField(Opacity& field, const Json& json, ContentReader& reader);
Json WriteField(const Opacity& field);

class CanvasGroup : public CanvasPart {
public:
    Opacity opacity;             // nested groups multiply
    bool isInteractable = true;  // its buttons and fields react
    bool blocksTouches = true;   // else touches go to whatever lies behind

    void Show() { SetShown(true); }  // all three at once
    void Hide() { SetShown(false); }
    void SetShown(bool isShown);

private:
    void Apply(CanvasState& state, const Rect&) const override;
};

// Controls the opacity and interactivity of a UI object and everything below it.
#pragma once

#include "engine/canvas/CanvasPart.h"

class ContentReader;
class Json;

// Clamped to exactly 0 to 1, so that the end of a fade can be tested with ==.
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
    bool blocksTouches = true;   // otherwise touches reach whatever is behind

    void Show() { SetShown(true); }  // sets all three
    void Hide() { SetShown(false); }
    void SetShown(bool isShown);

private:
    void Apply(CanvasState& state, const Rect&) const override;
};

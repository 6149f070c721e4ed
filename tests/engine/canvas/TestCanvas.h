// A canvas of 1080 x 1920 units, with helpers to add parts in one line each and to touch them.
#pragma once

#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Rect.h"

class TestCanvas {
public:
    TestCanvas() {
        StartOver();
        canvas = Scenes::NewObject("Canvas");
        canvas->Add<Rect>();
        canvas->Add<Canvas>();
    }
    ~TestCanvas() { StartOver(); }

    static Rect* Put(SceneObject* parent, const char* name, Vector2 size, Vector2 offset = {},
                     Anchors anchors = {}) {
        Rect* rect = Scenes::NewObject(name, parent)->Add<Rect>();
        rect->SetAnchors(anchors);
        rect->SetSize(size);
        rect->SetOffset(offset);
        return rect;
    }

    // Positions are in units from the canvas's centre.
    static void Press(Vector2 place, int finger = 0) { Post(place, finger, true); }
    static void Lift(Vector2 place, int finger = 0) { Post(place, finger, false); }
    static void Tap(Vector2 place) {
        Press(place);
        Lift(place);
    }

    SceneObject* canvas;

private:
    static void Post(Vector2 place, int finger, bool isDown) {
        Input::PostTouch(finger, {place.x / 1080 + 0.5f, place.y / 1920 + 0.5f}, isDown);
        AdvanceFrame();
    }
};

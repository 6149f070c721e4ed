// A surface for the UI. Normally it is placed right in front of its camera and fills the view, so
// that effects, figures and flying rewards can line up with UI elements. It can also have a fixed
// position in the world and the size of its own rectangle.
#pragma once

#include "engine/canvas/Arranger.h"
#include "engine/canvas/CanvasPart.h"

class Camera;
class Brush;

class Canvas : public Component, public Arranger {
public:
    Canvas();
    ~Canvas() override;

    Ref<Camera> camera;        // the main camera if unset
    bool liesOverAll = false;  // uses whichever camera paints last
    float distance = 0;        // from the camera; 0: just beyond its near plane
    bool isInWorld = false;    // keeps its position instead of following the camera
    int sortingOrder = 0;      // higher ones are on top

    // How the size adapts to the screen's aspect ratio: 0 keeps the reference width, 1 the
    // reference height; below 0 the whole reference fits, and the side with room to spare grows.
    float Match() const { return match; }
    void SetMatch(float newMatch);

    // Convert between canvas units and screen points.
    Vector2 ToScreen(Vector2 point) const;
    Vector2 FromScreen(Vector2 screenPoint) const;
    float UnitsToPoints() const;

    // Returns what it shows now as textured triangles; `density`: screen pixels per unit.
    Brush Paint(float density, Vector2 pixels) const;

    Camera* Eye() const;  // the camera that shows it, or null

    // All visible canvases, in paint order.
    static std::vector<Canvas*> All();
    // Moves every canvas in front of its camera and fits it to the screen.
    static void FollowScreen();

private:
    int Order() const override { return -1000; }  // others read positions in their first frame
    void OnEnable() override { Follow(); }
    void OnFirstFrame() override { Follow(); }
    void Arrange(Rect& rect) override;
    void Follow();

    Vector2 reference{1080, 1920};
    float match = -1;
    Vector2 lastScreenSize;
};

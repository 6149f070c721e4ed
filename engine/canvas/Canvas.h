// A surface of the interface. It lies in the world before its camera and fills its picture, so that
// effects, figures and flying rewards meet the places of the interface; or it hangs somewhere in
// the world with the size of its own rectangle.
#pragma once

#include "engine/canvas/Arranger.h"
#include "engine/canvas/CanvasPart.h"

class Camera;
class Brush;

class Canvas : public Component, public Arranger {
public:
    Canvas();
    ~Canvas() override;

    Ref<Camera> camera;        // none: the main camera
    bool liesOverAll = false;  // whichever camera paints last is its own
    float distance = 0;        // from the camera; 0: as near as it sees
    bool isInWorld = false;    // stays where its object stands
    int sortingOrder = 0;      // higher ones lie on top

    // How its size follows the screen's shape: 0 always has the reference's width, 1 its height;
    // below 0 the whole reference fits, and the longer side grows.
    float Match() const { return match; }
    void SetMatch(float newMatch);

    // Between its units and points of the screen.
    Vector2 ToScreen(Vector2 point) const;
    Vector2 FromScreen(Vector2 screenPoint) const;
    float UnitsToPoints() const;

    // What it shows now, as triangles over the atlas; `density`: the screen's pixels for each unit.
    Brush Paint(float density, Vector2 pixels) const;

    Camera* Eye() const;  // its own or the main camera; null when there is none

    // All that can be seen, in the order in which they are painted.
    static std::vector<Canvas*> All();
    // Brings every canvas before its camera and to the screen's shape.
    static void FollowScreen();

private:
    int Order() const override { return -1000; }  // others read places in their first frame
    void OnEnable() override { Follow(); }
    void OnFirstFrame() override { Follow(); }
    void Arrange(Rect& rect) override;
    void Follow();

    Vector2 reference{1080, 1920};
    float match = -1;
    Vector2 seenScreen;
};

// Looks into the scene along its object's forward direction. The first camera that is neither an
// overlay nor has a target is the main one: the cameras beneath it paint first, then it does, then
// those of its stack.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/rendering/Matrix.h"

class Camera : public Component {
public:
    static Camera* Main();  // null when the scene has none
    static const std::vector<Camera*>& All();
    static std::vector<Camera*> OnScreen();  // in paint order

    float fieldOfView = 30;  // vertical, in degrees
    bool isOrthographic = false;
    float orthographicSize = 5;  // half the height of the view
    float nearClip = 0.3f, farClip = 100;

    bool isOverlay = false;                 // paints only beneath another one or in its stack
    std::vector<Ref<Camera>> beneath;       // painted first, later ones on top
    std::vector<Ref<Camera>> stack;         // painted last, later ones on top
    std::vector<std::string> layers;        // the layers that it shows; all if empty
    std::vector<std::string> hiddenLayers;  // layers to leave out
    Color background = Color::FromHex(0x20283C);
    bool hasEffects = true;  // applies the colour effects of the render settings
    std::string target;      // name of a texture to paint instead of the screen, for images to show
    Vector2 targetSize{512, 512};  // in pixels; should match the size at which images show it
    bool isStill = false;          // nothing in it moves, so it is painted only once

    // Viewport coordinates: (0, 0) at the lower left, (1, 1) at the upper right; z is the depth.
    Vector3 ToViewport(Vector3 worldPoint) const;
    Vector3 FromViewport(Vector3 viewportPoint) const;
    // Screen coordinates, in points from the lower left; z is the depth.
    Vector3 ToScreen(Vector3 worldPoint) const;
    Vector3 FromScreen(Vector3 screenPoint) const;
    // Returns where the line of sight through a viewport point reaches the given height; for
    // touches on the ground.
    Vector3 OnGround(Vector2 viewportPoint, float height = 0) const;

    float HeightAt(float distance) const;  // of the view there, in units
    float Aspect() const;                  // width divided by height
    uint32_t SeenLayers() const;
    Matrix View() const;
    Matrix Projection() const;

private:
    void OnEnable() override;
    void OnDisable() override;
};

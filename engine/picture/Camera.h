// Looks into the scene along its object's forward direction. The first camera that is no overlay is
// the main one: the cameras beneath it paint the picture first, then it does, then those of its
// stack.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/picture/Matrix.h"

class Camera : public Component {
public:
    static Camera* Main();  // null when the scene has none
    static const std::vector<Camera*>& All();
    static std::vector<Camera*> OnScreen();  // in the order in which they paint

    float fieldOfView = 30;  // degrees from the picture's bottom to its top
    bool isOrthographic = false;
    float orthographicSize = 5;  // half the height of what it then sees
    float nearClip = 0.3f, farClip = 100;

    bool isOverlay = false;                 // paints only beneath another one or in its stack
    std::vector<Ref<Camera>> beneath;       // the later ones on top
    std::vector<Ref<Camera>> stack;         // likewise
    std::vector<std::string> layers;        // the layers that it sees; none: all
    std::vector<std::string> hiddenLayers;  // and those that it does not
    Color background = Color::FromHex(0x20283C);
    bool hasEffects = true;        // the colour effects of the render settings
    std::string target;            // the texture that it paints for images instead of the screen
    Vector2 targetSize{512, 512};  // its pixels: as many as it is shown with
    bool isStill = false;          // nothing moves there: it is painted once

    // Viewport: (0, 0) at the picture's lower left, (1, 1) at its upper right; z is the distance
    // into the picture.
    Vector3 ToViewport(Vector3 worldPoint) const;
    Vector3 FromViewport(Vector3 viewportPoint) const;
    // The same in points of the screen.
    Vector3 ToScreen(Vector3 worldPoint) const;
    Vector3 FromScreen(Vector3 screenPoint) const;
    // Where the line from the eye through that place meets the height; for touches on the ground.
    Vector3 OnGround(Vector2 viewportPoint, float height = 0) const;

    float HeightAt(float distance) const;  // of what it sees there, in units
    float Aspect() const;                  // width by height of its picture
    uint32_t SeenLayers() const;
    Matrix View() const;
    Matrix Projection() const;

private:
    void OnEnable() override;
    void OnDisable() override;
};

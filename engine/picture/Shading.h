// How surfaces take light, shadow and mist: shared by all painters of solid things.
#pragma once

#include <string>

#include "engine/picture/Graphics.h"

class Camera;

struct Shading {
    Vector3 eye;
    Vector3 toSun, sun;  // direction, and linear colour
    Vector3 ambientUp, ambientSide, ambientDown;
    float shadowStrength = 1;
    Matrix sunView;         // from the world into the shadow map
    float shadowTexel = 0;  // 0: no shadow map
    Vector3 fog;
    std::array<float, 4> clear{0, 0, 0, 0};  // the clear area: middle and half size, x and z
    Vector2 fogReach{0, 0};                  // start and length; nothing: no mist
    Vector2 pixels;
    bool hasEffects = true;

    static Shading For(const Camera& camera, Vector2 pixels);
    Shading OfFigures() const;  // which may be lit better than all else
    void Apply(const Program& program) const;

    // For fragment shaders: Sunlight(place), Ambient(normal), Finish(linear colour, place).
    static const char* const Code;
};

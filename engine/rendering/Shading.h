// How surfaces receive light, shadow and fog; shared by all painters of solid things.
#pragma once

#include <memory>
#include <string>

#include "engine/rendering/Graphics.h"

class Camera;

// Three of the colour effects combined into the parameters of a single formula.
struct Grading {
    Vector3 gain = Vector3::One(), gamma = Vector3::One(), lift;
    Vector3 shadowTone = Vector3::One(), middleTone = Vector3::One(), lightTone = Vector3::One();
    float contrast = 1, saturation = 1;

    bool operator==(const Grading&) const = default;
};

struct Shading {
    Vector3 eye;
    Vector3 toSun, sun;  // direction, and linear colour
    Vector3 ambientUp, ambientSide, ambientDown;
    float shadowStrength = 1;
    Matrix sunView;         // from the world into the shadow map
    float shadowTexel = 0;  // 0: no shadow map
    Vector3 fog;
    std::array<float, 4> clear{0, 0, 0, 0};  // the area without fog: centre and half size, x and z
    Vector2 fogReach{0, 0};                  // start and length; 0: no fog
    Vector2 pixels;
    Grading grading;
    float vignette = 0;

    static Shading For(const Camera& camera, Vector2 pixels);
    Shading OfFigures() const;  // figures may be lit more brightly than the rest
};

// A program for surfaces that receive light. Its fragment shader can use Sunlight(place),
// Ambient(normal) and Finish(linear colour, place). Shadows and grading are expensive even where
// they change nothing, so each combination has its own program, compiled on first use.
class ShadedProgram {
public:
    ShadedProgram(const char* name, std::string vertexCode, std::string fragmentCode);
    const Program& Use(const Shading& shading);

private:
    const char* name;
    std::string vertexCode, fragmentCode;
    std::unique_ptr<Program> programs[2][3];  // [has shadows][plain, graded, or graded with gamma]
};

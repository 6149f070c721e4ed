// How surfaces receive light, shadow and fog; shared by all painters of solid things.
#pragma once

#include <map>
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
    Vector2 clearMiddle, clear;  // the area without fog: its centre and half its size, x and z
    Vector2 fogReach{0, 0};      // start and length; 0: no fog
    Vector2 pixels;
    Grading grading;
    float vignette = 0;

    static Shading For(const Camera& camera, Vector2 pixels);
    Shading OfFigures() const;  // figures may be lit more brightly than the rest
};

// A program for surfaces that receive light. Its vertex shader calls PassPlace(place, normal); its
// fragment shader can use Sunlight() and Finish(linear colour). Shadows and colour effects are
// expensive even where they change nothing, so each combination has its own program, compiled on
// first use.
class ShadedProgram {
public:
    // `values` declares where the fragment shader finds the struct `shading`.
    ShadedProgram(const char* name, const std::string& vertexCode, const std::string& fragmentCode,
                  const std::string& values = "uniform Shading shading;");
    const Program& Use(const Shading& shading);

private:
    const char* name;
    std::string vertexCode, fragmentCode;
    std::map<std::string, std::unique_ptr<Program>> programs;  // by what they define
};

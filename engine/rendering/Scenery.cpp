// The content fields of the visible components, and the little behaviour that they have.
#include "engine/Screen.h"
#include "engine/rendering/BuiltMesh.h"
#include "engine/rendering/Figure.h"
#include "engine/rendering/Ground.h"
#include "engine/rendering/Light.h"
#include "engine/rendering/Line.h"
#include "engine/rendering/Shapes.h"
#include "engine/rendering/Sprite.h"
#include "engine/rendering/Trail.h"

DESCRIBE(Shape, void, box, ball, capsule, cylinder, cone, wedge, ring, at, turn, stretch, bevel,
         color, glow, halo, haloColor)
DESCRIBE_MORE(Shape, mirror, around)
DESCRIBE(Shapes, Drawn, shapes, hasShadow)
DESCRIBE(BuiltMesh, Drawn, color)
DESCRIBE(Figure, Drawn, outline, shadow)
DESCRIBE(Ground, Drawn, size, tile, color, otherColor, edgeColor, edgeShade)
DESCRIBE(Fog, Drawn, clear, start, length)
DESCRIBE(Light, Component, color, intensity, shadowStrength)
DESCRIBE(Sprite, Drawn, sprite, color, size, facesCamera)
DESCRIBE(Line, Drawn, points, isInWorld, width, endWidth, color, endColor, core)
DESCRIBE(Trail, Drawn, seconds, width, color, isEmitting, Clear)

static std::vector<Light*> lights;

Light* Light::Main() {
    for (Light* light : lights)
        if (light->IsAlive() && light->object->tag == "MainLight") return light;
    return nullptr;
}
void Light::OnEnable() {
    lights.push_back(this);
}
void Light::OnDisable() {
    std::erase(lights, this);
}

Vector2 Sprite::DrawnSize() const {
    return size == Vector2{} ? sprite.Size() / 100 : size;
}

void Trail::OnEnable() {
    Drawn::OnEnable();
    Clear();
}

void Trail::Clear() {
    points.clear();
}

void Trail::OnLateFrame() {
    while (!points.empty() && GameTime() - points.front().time > seconds) points.pop_front();
    if (isEmitting) points.push_back({object->Position(), GameTime()});
}

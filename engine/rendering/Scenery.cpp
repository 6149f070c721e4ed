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
DESCRIBE(Shapes, Drawable, shapes, hasShadow)
DESCRIBE(BuiltMesh, Drawable, color)
DESCRIBE(Figure, Drawable, outline, shadow)
DESCRIBE(Ground, Drawable, size, tile, color, otherColor, edgeColor, edgeShade)
DESCRIBE(Fog, Drawable, clear, start, length)
DESCRIBE(Light, Component, color, intensity, shadowStrength)
DESCRIBE(Sprite, Drawable, sprite, color, size, facesCamera)
DESCRIBE(Line, Drawable, points, isInWorld, width, endWidth, color, endColor, core)
DESCRIBE(Trail, Drawable, seconds, width, color, isEmitting, Clear)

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
    Drawable::OnEnable();
    Clear();
}

void Trail::Clear() {
    points.clear();
}

void Trail::OnLateFrame() {
    while (!points.empty() && GameTime() - points.front().time > seconds) points.pop_front();
    if (isEmitting) points.push_back({object->Position(), GameTime()});
}

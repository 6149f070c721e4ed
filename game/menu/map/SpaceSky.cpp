#include "game/menu/map/SpaceSky.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/rendering/Drawable.h"

DESCRIBE(SpaceSky, Component, color)

static constexpr const char* Name = "Color_969B96F8";

void SpaceSky::OnCreate() {
    object->Get<Drawable>()->material.SetColor(Name, color);
    OnFrame();
}

void SpaceSky::OnFrame() {
    Material& material = object->Get<Drawable>()->material;
    material.color = material.GetColor(Name);
}

#include "game/menu/map/SpaceSky.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/rendering/Drawn.h"

DESCRIBE(SpaceSky, Component, color)

static constexpr const char* Name = "Color_969B96F8";

void SpaceSky::OnCreate() {
    object->Get<Drawn>()->material.SetColor(Name, color);
    OnFrame();
}

void SpaceSky::OnFrame() {
    Material& material = object->Get<Drawn>()->material;
    material.color = material.GetColor(Name);
}

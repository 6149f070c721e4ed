// The sun: shines along its object's forward direction. The one tagged "MainLight" lights the
// scene.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Light : public Component {
public:
    static Light* Main();  // null when the scene has none

    Color color = Color::FromHex(0xFFF3DE);
    float intensity = 1.05f;
    float shadowStrength = 1;

private:
    void OnEnable() override;
    void OnDisable() override;
};

// How something looks beyond its own colours. Game code sets this to make it flash, glow or fade.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Math.h"

struct Material {
    Color color;     // multiplies its own colours; an opacity below 1 makes it transparent
    Color flash;     // the colour laid over it ...
    float glow = 0;  // ... and its strength: 0 is invisible, 1 hides its own colours
    float part = 1;  // for a BuiltMesh: the visible fraction, from its start

    // Access by name: "_BaseColor", "_Color" and "_TintColor" stand for `color`, "_FlashColor" for
    // `flash`, "Glow", "_Glow" and "_FlashLerp" for `glow`, "_AlphaCutOut" for `part`. Values under
    // other names are stored but have no effect.
    float GetFloat(std::string_view name) const;
    void SetFloat(std::string_view name, float value);
    Color GetColor(std::string_view name) const;
    void SetColor(std::string_view name, Color value);

    std::string name;

private:
    std::vector<std::pair<std::string, Color>> others;
};

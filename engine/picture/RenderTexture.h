// Pictures that cameras paint for the interface instead of for the screen, by name.
#pragma once

#include <string>

#include "engine/Math.h"

class RenderTexture {
public:
    static Vector2 SizeOf(const std::string& name);  // in pixels; 512 x 512 until set
    static void SetSize(const std::string& name, Vector2 pixels);
};

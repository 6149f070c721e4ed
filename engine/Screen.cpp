#include "engine/Screen.h"

static Vector2 pixels{1080, 1920};

float Screen::Aspect() {
    return pixels.x / pixels.y;
}
float Screen::PixelsPerPoint() {
    return pixels.x / Width;
}
void Screen::SetPixels(Vector2 size) {
    if (size.x >= 1 && size.y >= 1) pixels = size;
}

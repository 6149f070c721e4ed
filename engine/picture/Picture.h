// Paints the scene as its cameras see it. It reads the game and never changes it.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

class Picture {
public:
    Picture();  // OpenGL must be ready; throws with a clear message when it is too old
    ~Picture();

    void PaintWindow(int x, int y, int width, int height);  // with bars around that area
    // Three bytes a pixel, the top row first. More samples give smoother edges.
    std::vector<uint8_t> PaintAndRead(int width, int height, int samples);
    void Follow();  // for a frame that is not painted: lets sparks out where things are now

private:
    struct Parts;
    std::unique_ptr<Parts> parts;
};

// Paints the scene as its cameras see it. Reads the game's state but never changes it.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

class Renderer {
public:
    Renderer();  // needs an OpenGL context; throws with a clear message if it is too old
    ~Renderer();

    void PaintWindow(int x, int y, int width, int height);  // the rest of the window stays black
    // Three bytes per pixel, the top row first. More samples give smoother edges.
    std::vector<uint8_t> PaintAndRead(int width, int height, int samples);
    void Advance();  // for frames that aren't painted: particles still spawn in the right places

private:
    struct Parts;
    std::unique_ptr<Parts> parts;
};

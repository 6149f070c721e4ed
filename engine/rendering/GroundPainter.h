// Paints the floor of rooms.
#pragma once

#include "engine/rendering/Graphics.h"
#include "engine/rendering/Shading.h"

class GroundPainter {
public:
    GroundPainter();
    ~GroundPainter() { glDeleteVertexArrays(1, &layout); }
    void Paint(const Matrix& view, const Shading& shading, uint32_t layers);

private:
    ShadedProgram program;
    GLuint layout = 0;
};

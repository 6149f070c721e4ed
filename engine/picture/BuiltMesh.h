// A solid mesh generated at run time, such as a road along a curve. It casts no shadow.
#pragma once

#include "engine/picture/Drawn.h"
#include "engine/picture/Meshes.h"
#include "engine/picture/Palette.h"

class BuiltMesh : public Drawn {
public:
    Mesh mesh;  // relative to its object
    PaintColor color;
};

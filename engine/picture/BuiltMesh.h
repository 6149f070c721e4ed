// A solid thing that the game builds by itself, such as a road along a curve. It casts no shadow.
#pragma once

#include "engine/picture/Drawn.h"
#include "engine/picture/Meshes.h"
#include "engine/picture/Palette.h"

class BuiltMesh : public Drawn {
public:
    Mesh mesh;  // as seen from its object
    PaintColor color;
};

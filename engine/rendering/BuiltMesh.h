// A solid mesh generated at run time, such as a road along a curve. It casts no shadow.
#pragma once

#include "engine/rendering/Drawable.h"
#include "engine/rendering/Meshes.h"
#include "engine/rendering/Palette.h"

class BuiltMesh : public Drawable {
public:
    Mesh mesh;  // relative to its object
    PaintColor color;
};

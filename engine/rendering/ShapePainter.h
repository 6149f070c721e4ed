// Paints everything made of primitives, with one draw call for all of a kind.
#pragma once

#include <memory>

#include "engine/rendering/Graphics.h"
#include "engine/rendering/Meshes.h"
#include "engine/rendering/Palette.h"
#include "engine/rendering/Shading.h"

class BuiltMesh;
class Camera;
class Figure;
class Shapes;
struct Material;
struct Shape;

struct ShapeInstance {           // in the shader's layout
    std::array<float, 12> pose;  // a matrix, as three rows
    Vector3 half;
    float bevel;
    Vector3 color;  // linear
    float glow;
    float opacity, feet, outline, unused = 0;  // feet: the height of the ground it stands on
};

struct Halo {  // the light around a glowing shape
    Vector3 middle;
    float radius;
    Color color;
};

class ShapePainter {
public:
    ShapePainter();

    void Begin(const Camera& camera, Vector2 pixels);  // discards the last frame's shapes
    void Add(Primitive primitive, const ShapeInstance& instance, bool hasShadow);
    void Collect(uint32_t layers);  // adds all shapes of the scene that the camera can see

    const std::vector<Halo>& Halos() const { return halos; }

    bool HasShadows() const;
    void PaintShadows(const Matrix& sunView);
    void PaintSolid(const Shading& shading);
    void PaintOutlines(const Shading& shading);
    void PaintTransparent(const Shading& shading);

private:
    // Details are so small that their shadows would be lost in that of their figure.
    enum Group { Scenery, Shadowless, Figures, Details, Transparent, GroupCount };

    void Add(const Shapes& part, const Figure* figure, const Palette::Colors& colors);
    void Add(const BuiltMesh& built, const Palette::Colors& colors);
    void Upload();
    void Paint(Group group, bool isShadow = false);
    void PaintBuilt(bool isTransparent);
    bool IsSeen(Vector3 middle, float radius) const;

    struct GpuMesh {
        GpuMesh();
        ~GpuMesh();
        void Load(const Mesh& mesh);

        GLuint vertices = 0, triangles = 0, layout = 0;
        GLsizei count = 0;
    };
    // Each primitive twice: coarse, then fine.
    static constexpr int MeshCount = PrimitiveCount * 2;
    std::array<GpuMesh, MeshCount> meshes;
    std::array<std::array<std::vector<ShapeInstance>, MeshCount>, GroupCount> instances;
    struct Built {
        const Mesh* mesh;
        float part;  // the share of its triangles to draw
        ShapeInstance instance;
    };
    std::vector<Built> built;
    GpuMesh builtGpuMesh;  // built meshes take turns using its buffers
    std::vector<Halo> halos;
    std::array<std::array<size_t, MeshCount>, GroupCount> starts;  // offsets into the buffer
    StreamBuffer buffer;
    bool isUploaded = false;
    ShadedProgram shaded;
    Program outline, shadow;
    Matrix view;
    Vector3 eye, forward;
    float pixelsPerUnit = 0;  // at a distance of 1; at any distance for an orthographic camera
    bool isOrthographic = false;
    std::array<std::array<float, 4>, 4> edges;  // the planes at the sides of the camera's view
};

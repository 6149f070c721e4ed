// Flat things in the picture: the interface, sprites, sparks, trails. They are collected in any
// order, sorted, and painted over what is solid. Canvases need not care: Picture asks each one for
// its triangles (Canvas::Paint) and puts them here.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>

#include "engine/picture/Graphics.h"

class Camera;
class Brush;

// What a flat thing looks like besides the sprites of the atlas. Each has a core and a halo, with a
// colour of their own.
enum class FlatForm { Glow, Disc, Ring, Streak, Star, Smoke, Shade, Band };

// A colour with its opacity multiplied in. Without an opacity, light is added to what lies behind.
using PaintBytes = std::array<uint8_t, 4>;
PaintBytes ToPaint(Color color, float addsLight = 0);

struct FlatVertex {
    std::array<float, 4> place;  // as the camera's matrix gives it
    Vector2 texel;               // in parts of the sheet
    PaintBytes core, halo;
    float isSprite = 0;  // then the core's colour multiplies the sheet's
};

class Drawing {
public:
    Drawing();
    ~Drawing();

    void Begin(const Camera& camera);
    // What follows belongs together: higher orders are painted later, then what is nearer.
    void Layer(int sortingOrder, Vector3 middle);

    // `right` and `up` reach from the middle to the edges.
    void Form(FlatForm form, Vector3 middle, Vector3 right, Vector3 up, PaintBytes core,
              PaintBytes halo);
    struct BandPoint {
        Vector3 position;
        float width;
        PaintBytes core, halo;
    };
    void Band(const std::vector<BandPoint>& points);  // turned towards the camera
    // What a brush has painted; `right` and `up` are one unit of it in the world.
    void Sprites(const Brush& brush, Vector3 origin, Vector3 right, Vector3 up);
    // The same straight onto the picture, `unit` parts of it wide and high.
    void Interface(const Brush& brush, int sortingOrder, float distance, Vector2 unit);
    std::map<std::string, GLuint> renderTextures;  // for what a brush takes from them
    std::set<std::string> shownTextures;           // those that brushes have taken from

    void Finish();  // nothing more comes
    bool HasInterface() const { return firstOfInterface < chunks.size(); }
    void PaintBeneathInterface() { Paint(0, firstOfInterface); }
    void PaintInterface() { Paint(firstOfInterface, chunks.size()); }  // and all that lies on it

    Vector3 Right() const { return right; }  // of the camera
    Vector3 Up() const { return up; }
    Vector3 Eye() const { return eye; }

private:
    enum Sheet { Forms, Atlas };
    struct Chunk {
        int sortingOrder;
        float distance;
        GLuint sheet;
        size_t first, count;
        bool isInterface = false;
    };
    std::vector<FlatVertex>& Target(GLuint sheet);
    GLuint SheetFor(const std::string& texture);
    template <class Place>
    void AddBrush(const Brush& brush, Place&& place);
    void UpdateAtlas();
    void Paint(size_t from, size_t to);

    Program program;
    StreamBuffer buffer;
    GLuint layout = 0, sheets[2] = {0, 0};
    Matrix view;
    Vector3 right, up, forward, eye;
    std::vector<FlatVertex> vertices;
    std::vector<Chunk> chunks;
    Chunk next{};
    size_t firstOfInterface = 0;  // among the chunks
};

// Draws everything flat: the UI, sprites, sparks, trails. They are collected in any order, sorted,
// and painted over solid geometry. Canvases don't use this themselves: Renderer asks each one for
// its triangles (Canvas::Paint) and adds them here.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>

#include "engine/rendering/Graphics.h"

class Camera;
class Brush;

// Forms of flat shapes other than the sprites of the atlas. Each has a core and a halo, with
// separate colours.
enum class FlatForm { Glow, Disc, Ring, Streak, Star, Smoke, Shade, Band };

// A premultiplied colour. With an alpha of 0, it only adds light to the background.
using PremultipliedColor = std::array<uint8_t, 4>;
PremultipliedColor ToPremultiplied(Color color, float addsLight = 0);

struct FlatVertex {
    std::array<float, 4> place;  // in clip space
    Vector2 texel;               // in fractions of the sheet
    PremultipliedColor core, halo;
    float isSprite = 0;  // 1: `core` multiplies the colour of the sheet
};

class FlatPainter {
public:
    FlatPainter();
    ~FlatPainter();

    void Begin(const Camera& camera);
    // Starts a group whose parts are sorted as one. Groups with a higher order are painted later;
    // among groups of the same order, nearer ones are.
    void StartGroup(int sortingOrder, Vector3 middle);

    // `right` and `up` reach from the middle to the edges.
    void Form(FlatForm form, Vector3 middle, Vector3 right, Vector3 up, PremultipliedColor core,
              PremultipliedColor halo);
    struct BandPoint {
        Vector3 position;
        float width;
        PremultipliedColor core, halo;
    };
    void Band(const std::vector<BandPoint>& points);  // turned to face the camera
    // Adds what a brush has painted; `right` and `up` are its units in the world.
    void Sprites(const Brush& brush, Vector3 origin, Vector3 right, Vector3 up);
    // Adds what a brush has painted in screen space; `unit` is one of its units as a fraction of
    // the screen's width and height.
    void Interface(const Brush& brush, int sortingOrder, float distance, Vector2 unit);
    std::map<std::string, GLuint> renderTextures;  // available to brushes, by name
    std::set<std::string> shownTextures;           // the ones that brushes have used

    void Finish();  // call after everything has been added
    bool HasInterface() const { return firstOfInterface < chunks.size(); }
    void PaintBeneathInterface() { Paint(0, firstOfInterface); }
    void PaintInterface() { Paint(firstOfInterface, chunks.size()); }  // and anything on top of it

    Vector3 Right() const { return right; }  // of the camera
    Vector3 Up() const { return up; }
    Vector3 Eye() const { return eye; }

private:
    enum Sheet { Forms, Atlas };
    static constexpr GLuint NoSheet = 0;  // for plain areas
    struct Chunk {
        int sortingOrder;
        float distance;
        GLuint sheet;
        size_t first, count;
        bool isInterface = false;
    };
    std::vector<FlatVertex>& VerticesFor(GLuint sheet);
    GLuint SheetFor(const std::string& texture);
    template <class Place>
    void AddBrush(const Brush& brush, Place&& place);
    void UpdateAtlas();
    void Paint(size_t from, size_t to);

    Program program, plain;
    StreamBuffer buffer;
    GLuint layout = 0, sheets[2] = {0, 0};
    Matrix view;
    Vector3 right, up, forward, eye;
    std::vector<FlatVertex> vertices;
    std::vector<Chunk> chunks;
    Chunk next{};
    size_t firstOfInterface = 0;  // index into `chunks`
};

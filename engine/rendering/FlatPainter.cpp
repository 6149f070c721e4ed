#include "engine/rendering/FlatPainter.h"

#include <cstddef>

#include "engine/canvas/Brush.h"
#include "engine/rendering/Camera.h"

static const char* FlatVertexCode = R"(
layout(location = 0) in vec4 place;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 core;
layout(location = 3) in vec4 halo;
layout(location = 4) in float isSprite;
out vec2 at;
out vec4 coreColor, haloColor;
out float sprite;
void main() {
    at = texel;
    coreColor = core;
    haloColor = halo;
    sprite = isSprite;
    gl_Position = place;
}
)";

// In the sheet, red is the coverage of the core, green that of core and halo together.
static const char* FlatCode = R"(
uniform sampler2D sheet;
in vec2 at;
in vec4 coreColor, haloColor;
in float sprite;
out vec4 result;
void main() {
    vec4 ink = texture(sheet, at);
    result = sprite > 0.5 ? ink * coreColor
                          : coreColor * ink.r + haloColor * max(ink.g - ink.r, 0.0);
}
)";

// For areas of a single colour. Without a graphics card, reading the sheet takes half the time.
static const char* PlainCode = R"(
in vec4 coreColor;
out vec4 result;
void main() { result = coreColor; }
)";

static constexpr int CellSize = 128, Columns = 4, Rows = 2;

// Returns how much the core alone, and core and halo together, cover a point. Both coordinates run
// from -1 to 1 across the cell.
static std::pair<float, float> CoverageOf(FlatForm form, float x, float y) {
    if (std::max(std::abs(x), std::abs(y)) > 1) return {0, 0};
    float radius = std::sqrt(x * x + y * y);
    auto step = [](float from, float to, float value) {
        float part = Clamp01((value - from) / (to - from));
        return part * part * (3 - 2 * part);
    };
    float fade = Clamp01(1 - radius);
    switch (form) {
        case FlatForm::Glow:
            return {step(0.34f, 0.27f, radius),
                    std::max(step(0.34f, 0.27f, radius),
                             std::min(1.25f * fade * std::sqrt(fade), 1.0f))};
        case FlatForm::Disc:
            return {step(0.72f, 0.66f, radius), step(0.96f, 0.9f, radius)};
        case FlatForm::Ring: {
            float edge = std::abs(radius - 0.8f);
            return {step(0.06f, 0.02f, edge),
                    std::max(step(0.16f, 0.02f, edge),
                             0.25f * step(0.2f, 0.8f, radius) * step(0.82f, 0.78f, radius))};
        }
        case FlatForm::Streak: {
            float width = 0.9f * (1 - std::abs(y)) + 0.02f, side = std::abs(x) / width;
            return {step(0.45f, 0.3f, side) * step(1, 0.85f, std::abs(y)), step(1, 0.2f, side)};
        }
        case FlatForm::Star: {
            float ray = 1 - std::pow(std::abs(x), 0.55f) - std::pow(std::abs(y), 0.55f);
            return {step(0.08f, 0.2f, ray), std::max(step(-0.02f, 0.1f, ray), 0.5f * fade * fade)};
        }
        case FlatForm::Smoke: {
            float angle = std::atan2(y, x);
            float edge = 0.82f + 0.08f * std::sin(angle * 5) + 0.05f * std::sin(angle * 3 + 2);
            return {step(edge, edge - 0.5f, radius + 0.25f * y), step(edge, edge - 0.12f, radius)};
        }
        case FlatForm::Shade:
            return {0, step(1, 0.25f, radius)};
        case FlatForm::Band:
            return {step(0.55f, 0.35f, std::abs(x)), step(1, 0.4f, std::abs(x))};
    }
    return {0, 0};
}

static std::vector<uint8_t> MakeForms() {
    std::vector<uint8_t> pixels(size_t(CellSize) * Columns * CellSize * Rows * 2);
    for (int form = 0; form < Columns * Rows; ++form)
        for (int row = 0; row < CellSize; ++row)
            for (int column = 0; column < CellSize; ++column) {
                // The outermost pixels stay empty, so that neighbouring cells never bleed in.
                float scale = 2.0f / float(CellSize - 4), middle = float(CellSize - 1) / 2;
                auto [core, all] = CoverageOf(FlatForm(form), (float(column) - middle) * scale,
                                              (float(row) - middle) * scale);
                size_t x = size_t(form % Columns * CellSize + column);
                size_t y = size_t(form / Columns * CellSize + row);
                uint8_t* pixel = &pixels[(y * CellSize * Columns + x) * 2];
                pixel[0] = uint8_t(std::lround(Clamp01(core) * 255));
                pixel[1] = uint8_t(std::lround(Clamp01(std::max(core, all)) * 255));
            }
    return pixels;
}

PremultipliedColor ToPremultiplied(Color color, float addsLight) {
    auto byte = [](float value) { return uint8_t(std::lround(Clamp01(value) * 255)); };
    return {byte(color.r * color.a), byte(color.g * color.a), byte(color.b * color.a),
            byte(color.a * (1 - addsLight))};
}

FlatPainter::FlatPainter()
    : program("2D drawing", FlatVertexCode, FlatCode),
      plain("plain areas", FlatVertexCode, PlainCode) {
    glGenVertexArrays(1, &layout);
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, buffer.id);
    auto attribute = [](GLuint place, int size, GLenum type, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, size, type, type == GL_UNSIGNED_BYTE, sizeof(FlatVertex),
                              reinterpret_cast<void*>(offset));
    };
    attribute(0, 4, GL_FLOAT, offsetof(FlatVertex, place));
    attribute(1, 2, GL_FLOAT, offsetof(FlatVertex, texel));
    attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(FlatVertex, core));
    attribute(3, 4, GL_UNSIGNED_BYTE, offsetof(FlatVertex, halo));
    attribute(4, 1, GL_FLOAT, offsetof(FlatVertex, isSprite));

    glGenTextures(2, sheets);
    for (GLuint sheet : sheets) {
        glBindTexture(GL_TEXTURE_2D, sheet);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    }
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glBindTexture(GL_TEXTURE_2D, sheets[Forms]);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RG8, CellSize * Columns, CellSize * Rows, 0, GL_RG,
                 GL_UNSIGNED_BYTE, MakeForms().data());
    glBindTexture(GL_TEXTURE_2D, sheets[Atlas]);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, ::Atlas::Size, ::Atlas::Size, 0, GL_RGBA,
                 GL_UNSIGNED_BYTE, ::Atlas::Pixels().data());
}

FlatPainter::~FlatPainter() {
    glDeleteVertexArrays(1, &layout);
    glDeleteTextures(2, sheets);
}

void FlatPainter::Begin(const Camera& camera) {
    view = camera.Projection() * camera.View();
    right = camera.object->Right();
    up = camera.object->Up();
    forward = camera.object->Forward();
    eye = camera.object->Position();
    vertices.clear();
    chunks.clear();
    StartGroup(0, eye);
}

void FlatPainter::StartGroup(int sortingOrder, Vector3 middle) {
    next = {sortingOrder, Dot(middle - eye, forward), 0, 0, 0};
}

std::vector<FlatVertex>& FlatPainter::VerticesFor(GLuint sheet) {
    bool isSame = !chunks.empty() && chunks.back().sheet == sheet &&
                  chunks.back().sortingOrder == next.sortingOrder &&
                  chunks.back().distance == next.distance;
    if (!isSame) {
        next.sheet = sheet;
        next.first = vertices.size();
        chunks.push_back(next);
    }
    return vertices;
}

static Vector2 TexelOf(FlatForm form, Vector2 corner) {  // corners from -1 to 1
    Vector2 cell{float(int(form) % Columns), float(int(form) / Columns)};
    Vector2 inside = (corner + Vector2{1, 1}) * 0.5f;
    return {(cell.x + inside.x) / Columns, (cell.y + inside.y) / Rows};
}

static constexpr Vector2 QuadCorners[6] = {{-1, -1}, {1, -1}, {1, 1}, {-1, -1}, {1, 1}, {-1, 1}};

void FlatPainter::Form(FlatForm form, Vector3 middle, Vector3 toRight, Vector3 toTop,
                       PremultipliedColor core, PremultipliedColor halo) {
    std::vector<FlatVertex>& target = VerticesFor(sheets[Forms]);
    for (Vector2 corner : QuadCorners)
        target.push_back({view.Apply(middle + toRight * corner.x + toTop * corner.y),
                          TexelOf(form, corner), core, halo});
}

void FlatPainter::Band(const std::vector<BandPoint>& points) {
    if (points.size() < 2) return;
    std::vector<FlatVertex>& target = VerticesFor(sheets[Forms]);
    FlatVertex before[2];
    for (size_t i = 0; i < points.size(); ++i) {
        const BandPoint& point = points[i];
        Vector3 along = points[std::min(i + 1, points.size() - 1)].position -
                        points[i == 0 ? 0 : i - 1].position;
        Vector3 side = Cross(along, point.position - eye).Normalized() * (point.width / 2);
        FlatVertex here[2];
        for (int edge = 0; edge < 2; ++edge) {
            float to = edge ? 1.0f : -1.0f;
            here[edge] = {view.Apply(point.position + side * to),
                          TexelOf(FlatForm::Band, {to * 0.98f, 0}), point.core, point.halo};
        }
        if (i > 0)
            for (const FlatVertex& corner :
                 {before[0], before[1], here[1], before[0], here[1], here[0]})
                target.push_back(corner);
        before[0] = here[0];
        before[1] = here[1];
    }
}

static FlatVertex ToFlatVertex(const CanvasVertex& vertex, std::array<float, 4> place) {
    auto paint = [](const std::array<uint8_t, 4>& color) {
        auto times = [&](int i) { return uint8_t((color[i] * color[3] + 127) / 255); };
        return PremultipliedColor{times(0), times(1), times(2), color[3]};
    };
    return {place, vertex.texel / float(Atlas::Size), paint(vertex.color), paint(vertex.outline),
            1 - vertex.isLetter};
}

// Returns 0 if no camera renders to that texture.
GLuint FlatPainter::SheetFor(const std::string& texture) {
    if (texture.empty()) return sheets[Atlas];
    shownTextures.insert(texture);
    auto found = renderTextures.find(texture);
    return found == renderTextures.end() ? 0 : found->second;
}

template <class Place>
void FlatPainter::AddBrush(const Brush& brush, Place&& place) {
    size_t source = 0;
    GLuint sheet = sheets[Atlas];
    for (size_t i = 0; i < brush.vertices.size(); ++i) {
        for (; source < brush.sources.size() && brush.sources[source].first <= i; ++source)
            sheet = SheetFor(brush.sources[source].texture);
        if (!sheet) continue;
        const CanvasVertex& vertex = brush.vertices[i];
        bool isPlain = sheet == sheets[Atlas] && vertex.texel == ::Atlas::White();
        VerticesFor(isPlain ? NoSheet : sheet).push_back(ToFlatVertex(vertex, place(vertex.place)));
    }
}

void FlatPainter::Sprites(const Brush& brush, Vector3 origin, Vector3 unitRight, Vector3 unitUp) {
    AddBrush(brush, [&](Vector2 place) {
        return view.Apply(origin + unitRight * place.x + unitUp * place.y);
    });
}

void FlatPainter::Interface(const Brush& brush, int sortingOrder, float distance, Vector2 unit) {
    next = {sortingOrder, distance, 0, 0, 0, true};
    std::array<float, 4> middle = view.Apply(eye + forward * distance);
    float depth = std::clamp(middle[2] / middle[3], -0.9999f, 0.9999f);
    AddBrush(brush, [&](Vector2 place) {
        return std::array<float, 4>{place.x * unit.x * 2, place.y * unit.y * 2, depth, 1};
    });
}

void FlatPainter::UpdateAtlas() {
    int first, rows;
    if (!::Atlas::TakeChangedRows(first, rows)) return;
    glBindTexture(GL_TEXTURE_2D, sheets[Atlas]);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, first, ::Atlas::Size, rows, GL_RGBA, GL_UNSIGNED_BYTE,
                    ::Atlas::Pixels().data() + size_t(first) * ::Atlas::Size * 4);
}

void FlatPainter::Finish() {
    for (size_t i = 0; i < chunks.size(); ++i)
        chunks[i].count =
            (i + 1 < chunks.size() ? chunks[i + 1].first : vertices.size()) - chunks[i].first;
    std::stable_sort(chunks.begin(), chunks.end(), [](const Chunk& a, const Chunk& b) {
        if (a.sortingOrder != b.sortingOrder) return a.sortingOrder < b.sortingOrder;
        return a.distance > b.distance;
    });
    auto canvas = std::ranges::find(chunks, true, &Chunk::isInterface);
    firstOfInterface = size_t(canvas - chunks.begin());
    std::vector<FlatVertex> sorted;
    sorted.reserve(vertices.size());
    for (Chunk& chunk : chunks) {
        auto from = vertices.begin() + std::ptrdiff_t(chunk.first);
        chunk.first = sorted.size();
        sorted.insert(sorted.end(), from, from + std::ptrdiff_t(chunk.count));
    }
    UpdateAtlas();
    buffer.Fill(sorted);
}

void FlatPainter::Paint(size_t from, size_t to) {
    if (from == to) return;
    glBindVertexArray(layout);
    for (size_t i = from; i < to;) {  // consecutive chunks with the same sheet in one draw call
        size_t end = i + 1, count = chunks[i].count;
        while (end < to && chunks[end].sheet == chunks[i].sheet) count += chunks[end++].count;
        (chunks[i].sheet == NoSheet ? plain : program).Use();
        glBindTexture(GL_TEXTURE_2D, chunks[i].sheet);
        glDrawArrays(GL_TRIANGLES, GLint(chunks[i].first), GLsizei(count));
        i = end;
    }
}

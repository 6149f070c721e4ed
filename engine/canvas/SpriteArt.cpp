#include "engine/canvas/SpriteArt.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <sstream>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/canvas/Atlas.h"
#include "engine/canvas/Sprites.h"

DESCRIBE(SpriteShape, void, box, circle, star, polygon, path, at, turn, stretch, round, radius,
         inner, line, from, to, soft, color, below, cuts)
DESCRIBE(SpriteArt, void, size, finest, border, isHollow, shapes)

namespace {
// Outlines of straight and curved segments, in the sprite's units, y up.
class Path {
public:
    void MoveTo(Vector2 point) {
        Close();
        points.push_back(point);
        tags.push_back(FT_CURVE_TAG_ON);
    }
    void LineTo(Vector2 point) { AddPoint(point, FT_CURVE_TAG_ON); }
    void CurveTo(Vector2 a, Vector2 b, Vector2 end) {
        AddPoint(a, FT_CURVE_TAG_CUBIC);
        AddPoint(b, FT_CURVE_TAG_CUBIC);
        AddPoint(end, FT_CURVE_TAG_ON);
    }
    void Close() {
        if (points.size() > (ends.empty() ? 0 : size_t(ends.back()) + 1))
            ends.push_back(short(points.size() - 1));
    }

    std::vector<Vector2> points;
    // Newer versions of FreeType use unsigned types.
    std::vector<std::remove_pointer_t<decltype(FT_Outline::tags)>> tags;
    std::vector<std::remove_pointer_t<decltype(FT_Outline::contours)>> ends;

private:
    void AddPoint(Vector2 point, char tag) {
        points.push_back(point);
        tags.push_back(tag);
    }
};

struct Mask8 {  // how much of each pixel a shape covers
    int width, height;
    std::vector<uint8_t> cover;
};
}  // namespace

static FT_Library Library() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

static void AddEllipse(Path& path, Vector2 radius, Vector2 center = {}) {
    constexpr float k = 0.5523f;  // distance of the control points for a quarter circle
    auto at = [&](float x, float y) { return center + radius * Vector2{x, y}; };
    path.MoveTo(at(1, 0));
    path.CurveTo(at(1, k), at(k, 1), at(0, 1));
    path.CurveTo(at(-k, 1), at(-1, k), at(-1, 0));
    path.CurveTo(at(-1, -k), at(-k, -1), at(0, -1));
    path.CurveTo(at(k, -1), at(1, -k), at(1, 0));
}

static void AddBox(Path& path, Vector2 half, float round) {
    round = std::clamp(round, 0.0f, std::min(half.x, half.y));
    float handle = round * (1 - 0.5523f);
    static constexpr Vector2 sides[] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1}};
    for (int i = 0; i < 4; ++i) {
        Vector2 side = sides[i], corner = half * side;
        // Each corner is entered along one edge and left along the other, counter-clockwise.
        Vector2 upright{0, -side.y}, level{-side.x, 0};
        Vector2 in = i % 2 ? level : upright, out = i % 2 ? upright : level;
        Vector2 start = corner + in * round;
        i == 0 ? path.MoveTo(start) : path.LineTo(start);
        if (round > 0)
            path.CurveTo(corner + in * handle, corner + out * handle, corner + out * round);
    }
}

static void AddArc(Path& path, const SpriteShape& shape) {  // a slice, or an open arc for lines
    int steps = std::max(2, int(std::abs(shape.to - shape.from) / 6));
    if (shape.line <= 0) path.MoveTo({});
    for (int i = 0; i <= steps; ++i) {
        float angle =
            (shape.from + (shape.to - shape.from) * float(i) / float(steps)) * DegreesToRadians;
        Vector2 point = Vector2{std::sin(angle), std::cos(angle)} * shape.circle;
        i == 0 && shape.line > 0 ? path.MoveTo(point) : path.LineTo(point);
    }
}

static void AddPathCommands(Path& path, const std::string& text) {
    std::istringstream words(text);
    std::string command;
    auto point = [&] {
        Vector2 read;
        words >> read.x >> read.y;
        return read;
    };
    while (words >> command) {
        if (command == "M") {
            path.MoveTo(point());
        } else if (command == "L") {
            path.LineTo(point());
        } else if (command == "C") {
            Vector2 a = point(), b = point();
            path.CurveTo(a, b, point());
        } else if (command == "Q" && !path.points.empty()) {
            Vector2 start = path.points.back(), middle = point(), end = point();
            path.CurveTo(Lerp(start, middle, 2 / 3.0f), Lerp(end, middle, 2 / 3.0f), end);
        }
    }
}

static bool IsWholeCircle(const SpriteShape& shape) {
    return shape.circle > 0 && std::abs(shape.to - shape.from) >= 360;
}

static Path PathOf(const SpriteShape& shape) {
    Path path;
    if (IsWholeCircle(shape)) {
        AddEllipse(path, {shape.circle, shape.circle});
    } else if (shape.circle > 0) {
        AddArc(path, shape);
    } else if (shape.star > 0) {
        for (int i = 0; i < shape.star * 2; ++i) {
            float angle = Pi * float(i) / float(shape.star);
            float radius = shape.radius * (i % 2 ? shape.inner : 1);
            Vector2 point = Vector2{std::sin(angle), std::cos(angle)} * radius;
            i == 0 ? path.MoveTo(point) : path.LineTo(point);
        }
    } else if (!shape.polygon.empty()) {
        for (const Vector2& corner : shape.polygon)
            path.points.empty() ? path.MoveTo(corner) : path.LineTo(corner);
    } else if (!shape.path.empty()) {
        AddPathCommands(path, shape.path);
    } else {
        AddBox(path, shape.box * 0.5f, shape.round);
    }
    path.Close();
    return path;
}

static void AddCover(Mask8& mask, FT_Outline& outline) {
    std::vector<uint8_t> own(mask.cover.size());
    FT_Bitmap bitmap{};
    bitmap.width = mask.width;
    bitmap.rows = mask.height;
    bitmap.pitch = mask.width;
    bitmap.buffer = own.data();
    bitmap.num_grays = 256;
    bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
    FT_Outline_Get_Bitmap(Library(), &outline, &bitmap);
    for (size_t i = 0; i < own.size(); ++i) mask.cover[i] = std::max(mask.cover[i], own[i]);
}

static void AddStroke(Mask8& mask, FT_Outline& outline, float width, bool isOpen) {
    FT_Stroker stroker;
    FT_Stroker_New(Library(), &stroker);
    FT_Stroker_Set(stroker, FT_Fixed(width * 32), FT_STROKER_LINECAP_ROUND,
                   FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Stroker_ParseOutline(stroker, &outline, isOpen);
    FT_UInt points = 0, contours = 0;
    FT_Stroker_GetCounts(stroker, &points, &contours);
    FT_Outline edge;
    FT_Outline_New(Library(), points, FT_Int(contours), &edge);
    edge.n_points = 0;
    edge.n_contours = 0;
    FT_Stroker_Export(stroker, &edge);
    AddCover(mask, edge);
    FT_Outline_Done(Library(), &edge);
    FT_Stroker_Done(stroker);
}

// Applies a box blur twice, for a soft edge.
static void Soften(Mask8& mask, int reach) {
    auto pass = [&](int length, int step, int rows, int rowStep) {
        std::vector<int> sums(length + 1);
        for (int row = 0; row < rows; ++row) {
            uint8_t* line = &mask.cover[size_t(row) * rowStep];
            for (int i = 0; i < length; ++i) sums[i + 1] = sums[i] + line[i * step];
            for (int i = 0; i < length; ++i) {
                int from = std::max(i - reach, 0), to = std::min(i + reach + 1, length);
                line[i * step] = uint8_t((sums[to] - sums[from]) / (2 * reach + 1));
            }
        }
    };
    for (int round = 0; round < 2; ++round) {
        pass(mask.width, 1, mask.height, mask.width);
        pass(mask.height, mask.width, mask.width, 1);
    }
}

// Returns the first and last row that the shape covers, counted from the top.
static std::pair<int, int> RowsOf(const Mask8& mask) {
    auto isInked = [](uint8_t cover) { return cover > 8; };
    auto first = std::find_if(mask.cover.begin(), mask.cover.end(), isInked);
    auto last = std::find_if(mask.cover.rbegin(), mask.cover.rend(), isInked);
    if (first == mask.cover.end()) return {0, 1};
    return {int(first - mask.cover.begin()) / mask.width,
            int(mask.cover.rend() - last - 1) / mask.width};
}

static Mask8 CoverOf(const SpriteShape& shape, Vector2 size, float density, int width, int height) {
    Path path = PathOf(shape);
    float angle = shape.turn * DegreesToRadians;
    Vector2 right{std::cos(angle), std::sin(angle)}, up{-right.y, right.x};
    std::vector<FT_Vector> points;
    for (Vector2 point : path.points) {
        point = point * shape.stretch;
        point = (right * point.x + up * point.y + shape.at + size * 0.5f) * density * 64;
        points.push_back({FT_Pos(std::lround(point.x)), FT_Pos(std::lround(point.y))});
    }
    FT_Outline outline{};
    outline.n_contours = short(path.ends.size());
    outline.n_points = short(points.size());
    outline.points = points.data();
    outline.tags = path.tags.data();
    outline.contours = path.ends.data();

    Mask8 mask{width, height, std::vector<uint8_t>(size_t(width) * height)};
    bool isArc = shape.circle > 0 && !IsWholeCircle(shape);
    bool isOpen = shape.line > 0 && (isArc || (!shape.path.empty() && shape.path.back() != 'Z'));
    if (shape.line <= 0) AddCover(mask, outline);
    bool isGrown = shape.round > 0 && shape.line <= 0 && shape.box == Vector2{};
    if (shape.line > 0 || isGrown)
        AddStroke(mask, outline, (shape.line > 0 ? shape.line : 2 * shape.round) * density, isOpen);
    if (int reach = int(shape.soft * density / 2); reach > 0) Soften(mask, reach);
    return mask;
}

static constexpr float LargestSide = 1024;  // in pixels; larger sprites are scaled up

SpriteBitmap SpriteArt::Draw(float density) const {
    SpriteBitmap bitmap;
    density = std::min(density, LargestSide / std::max({size.x, size.y, 1.0f}));
    constexpr int around = 2 * SpriteBitmap::Margin;
    bitmap.width = std::max(int(std::lround(size.x * density)), 1) + around;
    bitmap.height = std::max(int(std::lround(size.y * density)), 1) + around;
    Vector2 drawnSize = size + Vector2{around, around} / density;
    std::vector<float> mixed(size_t(bitmap.width) * bitmap.height * 4);
    for (const SpriteShape& shape : shapes) {
        Mask8 mask = CoverOf(shape, drawnSize, density, bitmap.width, bitmap.height);
        auto [top, bottom] = RowsOf(mask);
        for (int y = 0; y < bitmap.height; ++y) {
            float down = Clamp01(float(y - top) / float(std::max(bottom - top, 1)));
            Color color = shape.below ? Lerp(shape.color, *shape.below, down) : shape.color;
            for (int x = 0; x < bitmap.width; ++x) {
                size_t i = size_t(y) * bitmap.width + x;
                if (!mask.cover[i]) continue;
                float cover = float(mask.cover[i]) / 255 * color.a;
                float ink[] = {color.r, color.g, color.b, 1};
                for (int k = 0; k < 4; ++k)
                    mixed[i * 4 + k] =
                        mixed[i * 4 + k] * (1 - cover) + (shape.cuts ? 0 : ink[k] * cover);
            }
        }
    }
    bitmap.pixels.resize(mixed.size());
    for (size_t i = 0; i < mixed.size(); ++i)
        bitmap.pixels[i] = uint8_t(std::lround(Clamp01(mixed[i]) * 255));
    return bitmap;
}

static bool ReadArt(const std::string& name, SpriteArt& art, ContentReport& report) {
    const Json* file = Content::Read("sprites", name);
    if (!file) return false;
    ContentReader reader;
    ReadField(art, *file, reader);
    report.errors.insert(report.errors.end(), reader.errors.begin(), reader.errors.end());
    return true;
}

const SpriteArt* SpriteArt::Find(const std::string& name) {
    static std::unordered_map<std::string, std::unique_ptr<SpriteArt>> known;
    static int version = Content::Version();
    if (version != Content::Version()) {  // the files may have changed
        version = Content::Version();
        known.clear();
        Atlas::Clear();
    }
    auto [entry, isNew] = known.try_emplace(name);
    if (!isNew) return entry->second.get();
    auto art = std::make_unique<SpriteArt>();
    ContentReport report;
    if (ReadArt(name, *art, report)) entry->second = std::move(art);
    report.LogErrors();
    return entry->second.get();
}

Vector2 SpriteName::Size() const {
    const SpriteArt* art = name.empty() ? nullptr : SpriteArt::Find(name);
    return art ? art->size : Vector2{};
}

void ReadField(SpriteName& field, const Json& json, ContentReader& reader) {
    if (!json.IsText()) return reader.ReportMismatch(json, "the name of a sprite");
    field.name = json.Text();
    if (!field.name.empty() && !Content::FindFile("sprites", field.name))
        reader.ReportMismatch(json, "the name of a file in sprites");
}
Json WriteField(const SpriteName& field) {
    return field.name;
}

static const bool isChecked = Content::AddCheck([](ContentReport& report) {
    for (const std::string& name : Content::Names("sprites")) {
        SpriteArt art;
        ReadArt(name, art, report);
        report.Check(!art.shapes.empty(), "sprites/" + name + ".json needs shapes");
    }
});

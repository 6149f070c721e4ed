#include "engine/canvas/Image.h"

#include "engine/Describe.h"
#include "engine/canvas/Brush.h"
#include "engine/canvas/Rect.h"
#include "engine/canvas/SpriteArt.h"

DESCRIBE_ENUM(FillMode, None, Right, Left, Up, Down, Clockwise, CounterClockwise, Bar)
DESCRIBE(Image, Graphic, sprite, keepsAspect, texture, fill, fillMode, tiles, tilesFrom,
         SetNativeSize)

void Image::SetNativeSize() {
    Rect* rect = Rect::Of(*object);
    if (rect && sprite) rect->SetSize(sprite.Size());
}

// Returns the visible part of a box: a rectangle, or slices around its centre that cover the fill
// angle.
static std::vector<Clip> ShownParts(FillMode mode, float fill, Vector2 min, Vector2 max,
                                    const CanvasState& state) {
    auto clip = [&](std::vector<Vector2> corners) {
        for (Vector2& corner : corners) corner = state.ToCanvas(corner);
        Vector2 a = corners[1] - corners[0], b = corners[2] - corners[1];
        if (a.x * b.y - a.y * b.x < 0) std::reverse(corners.begin(), corners.end());
        return Clip{std::move(corners), state.clip};
    };
    Vector2 size = max - min;
    auto box = [&](Vector2 from, Vector2 to) {
        return std::vector{clip({from, {to.x, from.y}, to, {from.x, to.y}})};
    };
    switch (mode) {
        case FillMode::None:
        case FillMode::Bar:
            return {};
        case FillMode::Right:
            return box(min, {min.x + size.x * fill, max.y});
        case FillMode::Left:
            return box({max.x - size.x * fill, min.y}, max);
        case FillMode::Up:
            return box(min, {max.x, min.y + size.y * fill});
        case FillMode::Down:
            return box({min.x, max.y - size.y * fill}, max);
        case FillMode::Clockwise:
        case FillMode::CounterClockwise:
            break;
    }
    Vector2 middle = (min + max) * 0.5f;
    float reach = size.Length(), sign = mode == FillMode::Clockwise ? 1 : -1;
    std::vector<Clip> slices;
    for (float from = 0; from < fill; from += 0.25f) {
        float to = std::min(from + 0.25f, fill);
        auto edge = [&](float part) {
            float angle = part * 2 * Pi;
            return middle + Vector2{sign * std::sin(angle), std::cos(angle)} * reach;
        };
        if (to - from > 1e-4f)
            slices.push_back(clip({middle, edge(from), edge((from + to) / 2), edge(to)}));
    }
    return slices;
}

static void PaintSprite(Brush& brush, const CanvasState& state, const SpriteName& sprite,
                        Vector2 min, Vector2 max, Color color) {
    const SpriteArt* art = sprite ? SpriteArt::Find(sprite.name) : nullptr;
    if (!art) return brush.Area(min, max, state, color);
    Vector2 size = max - min, borders = art->border.Sum();
    if (borders == Vector2{}) {
        float growth = std::max(size.x / art->size.x, size.y / art->size.y);
        const AtlasRegion& part = Atlas::Sprite(sprite.name, brush.DensityFor(state, growth));
        return brush.Sprite(part, {}, {1, 1}, min, max, state, color);
    }
    // Nine pieces; borders that don't fit shrink in proportion.
    float fit = 1;
    if (borders.x > 0) fit = std::min(fit, size.x / borders.x);
    if (borders.y > 0) fit = std::min(fit, size.y / borders.y);
    const AtlasRegion& part = Atlas::Sprite(sprite.name, brush.DensityFor(state, fit));
    const Margins& edge = art->border;
    float x[] = {min.x, min.x + edge.left * fit, max.x - edge.right * fit, max.x};
    float y[] = {min.y, min.y + edge.bottom * fit, max.y - edge.top * fit, max.y};
    float u[] = {0, edge.left / art->size.x, 1 - edge.right / art->size.x, 1};
    float v[] = {0, edge.bottom / art->size.y, 1 - edge.top / art->size.y, 1};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            if (art->isHollow && row == 1 && column == 1) continue;
            brush.Sprite(part, {u[column], v[row]}, {u[column + 1], v[row + 1]},
                         {x[column], y[row]}, {x[column + 1], y[row + 1]}, state, color);
        }
}

// Paints every tile that overlaps the box, clipped to it.
static void PaintPattern(Brush& brush, const CanvasState& state, const Image& image, Vector2 min,
                         Vector2 max) {
    Vector2 from = image.tilesFrom, to = from + image.tiles;
    const SpriteArt* art = SpriteArt::Find(image.sprite.name);
    if (!art || image.tiles.x <= 0 || image.tiles.y <= 0) return;
    Vector2 cell{(max.x - min.x) / image.tiles.x, (max.y - min.y) / image.tiles.y};
    float growth = std::max(cell.x / art->size.x, cell.y / art->size.y);
    const AtlasRegion& part = Atlas::Sprite(image.sprite.name, brush.DensityFor(state, growth));
    for (float y = std::floor(from.y); y < to.y; ++y) {
        for (float x = std::floor(from.x); x < to.x; ++x) {
            Vector2 low{std::max(x, from.x), std::max(y, from.y)};
            Vector2 high{std::min(x + 1, to.x), std::min(y + 1, to.y)};
            brush.Sprite(part, low - Vector2{x, y}, high - Vector2{x, y}, min + (low - from) * cell,
                         min + (high - from) * cell, state, image.color);
        }
    }
}

void Image::Paint(Brush& brush, const CanvasState& state, const Rect& rect) const {
    Vector2 min = rect.Min(), max = rect.Max();
    if (!texture.empty()) {
        constexpr float size = Atlas::Size;
        brush.UseTexture(texture);
        brush.Shape({min, {max.x, min.y}, max, {min.x, max.y}},
                    {{0, 0}, {size, 0}, {size, size}, {0, size}}, state, color);
        return brush.UseTexture("");
    }
    if (Vector2 own = sprite.Size(); keepsAspect && own.x > 0 && own.y > 0) {
        float scale = std::min((max.x - min.x) / own.x, (max.y - min.y) / own.y);
        Vector2 middle = (min + max) * 0.5f;
        min = middle - own * scale * 0.5f;
        max = middle + own * scale * 0.5f;
    }
    if (sprite && (tiles != Vector2{1, 1} || tilesFrom != Vector2{}))
        return PaintPattern(brush, state, *this, min, max);
    float shown = Clamp01(fill);
    if (shown == 0 && fillMode != FillMode::None) return;
    if (fillMode == FillMode::Bar) max.x = min.x + (max.x - min.x) * shown;
    if (fillMode == FillMode::None || fillMode == FillMode::Bar || shown == 1)
        return PaintSprite(brush, state, sprite, min, max, color);
    for (Clip& part : ShownParts(fillMode, shown, min, max, state)) {
        CanvasState cut = state;
        cut.clip = std::make_shared<Clip>(std::move(part));
        PaintSprite(brush, cut, sprite, min, max, color);
    }
}

#include "engine/canvas/Atlas.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include "engine/Log.h"
#include "engine/canvas/SpriteArt.h"

struct Step {  // the free area's upper edge: from this x to the next step's
    int x, y;
};

static struct {
    std::vector<uint8_t> pixels;
    std::vector<Step> steps;
    int firstChanged = 0, lastChanged = 0;
    int generation = 0;
    std::unordered_map<uint64_t, AtlasRegion> letters;
    std::unordered_map<std::string, AtlasRegion> sprites;
} atlas;

static constexpr int WhiteSize = 4;

void Atlas::Clear() {
    atlas.pixels.assign(size_t(Size) * Size * 4, 0);
    atlas.letters.clear();
    atlas.sprites.clear();
    atlas.steps = {{1, WhiteSize + 1}};
    atlas.firstChanged = 0;
    atlas.lastChanged = Size;
    ++atlas.generation;
    for (int y = 0; y < WhiteSize; ++y)
        std::fill_n(atlas.pixels.begin() + size_t(y) * Size * 4, WhiteSize * 4, 255);
}

const std::vector<uint8_t>& Atlas::Pixels() {
    if (atlas.pixels.empty()) Clear();
    return atlas.pixels;
}
int Atlas::Generation() {
    return atlas.generation;
}
Vector2 Atlas::White() {
    return {WhiteSize / 2, WhiteSize / 2};
}

bool Atlas::TakeChangedRows(int& firstRow, int& rows) {
    firstRow = atlas.firstChanged;
    rows = atlas.lastChanged - atlas.firstChanged;
    atlas.firstChanged = Size;
    atlas.lastChanged = 0;
    return rows > 0;
}

// Reserves the topmost position with enough room and returns it; negative if there is none.
static std::pair<int, int> FindRoom(int width, int height) {
    std::vector<Step>& steps = atlas.steps;
    size_t best = 0;
    int top = Atlas::Size;
    for (size_t i = 0; i < steps.size() && steps[i].x + width <= Atlas::Size; ++i) {
        int lowest = 0;
        for (size_t k = i; k < steps.size() && steps[k].x < steps[i].x + width; ++k)
            lowest = std::max(lowest, steps[k].y);
        if (lowest >= top) continue;
        top = lowest;
        best = i;
    }
    if (top + height > Atlas::Size) return {-1, -1};
    int x = steps[best].x, end = x + width, after = top;
    while (best < steps.size() && steps[best].x < end) {  // the steps it covers
        after = steps[best].y;
        steps.erase(steps.begin() + ptrdiff_t(best));
    }
    bool hasRest = best < steps.size() ? steps[best].x > end : end < Atlas::Size;
    if (hasRest) steps.insert(steps.begin() + ptrdiff_t(best), {end, after});
    steps.insert(steps.begin() + ptrdiff_t(best), {x, top + height});
    return {x, top};
}

// Reserves room with an empty pixel around it, since texture filtering blends neighbours.
static AtlasRegion MakeRoom(int width, int height) {
    Atlas::Pixels();
    auto [x, y] = FindRoom(width + 1, height + 1);
    if (x < 0) {
        Atlas::Clear();
        std::tie(x, y) = FindRoom(width + 1, height + 1);
        if (x < 0) return {};  // larger than the whole atlas
    }
    AtlasRegion region{x, y, width, height, 0, 0};
    atlas.firstChanged = std::min(atlas.firstChanged, region.y);
    atlas.lastChanged = std::max(atlas.lastChanged, region.y + height);
    return region;
}

static uint8_t* PixelAt(const AtlasRegion& region, int x, int y) {
    return &atlas.pixels[(size_t(region.y + y) * Atlas::Size + region.x + x) * 4];
}

// Copies one of a letter's two bitmaps into its channel.
static void CopyChannel(const AtlasRegion& region, FT_BitmapGlyph glyph, int channel) {
    int right = glyph->left - region.left, down = region.top - glyph->top;
    const FT_Bitmap& bitmap = glyph->bitmap;
    for (int y = 0; y < int(bitmap.rows); ++y)
        for (int x = 0; x < int(bitmap.width); ++x)
            if (x + right >= 0 && x + right < region.width && y + down >= 0 &&
                y + down < region.height)
                PixelAt(region, x + right, y + down)[channel] = bitmap.buffer[y * bitmap.pitch + x];
}

static AtlasRegion DrawLetter(FontWeight weight, char32_t letter, int pixels, int outline) {
    bool isThin = false;
    FT_Face face = Fonts::FaceOf(weight, letter, isThin);
    if (!face) return {};
    FT_Set_Pixel_Sizes(face, 0, pixels);
    if (FT_Load_Char(face, letter, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)) return {};
    if (face->glyph->format != FT_GLYPH_FORMAT_OUTLINE || face->glyph->outline.n_points == 0)
        return {};
    if (isThin) FT_Outline_Embolden(&face->glyph->outline, pixels * 64 / 24);

    FT_Glyph body, edge;
    FT_Get_Glyph(face->glyph, &body);
    FT_Glyph_Copy(body, &edge);
    if (outline > 0) {
        FT_Stroker stroker;
        FT_Stroker_New(face->glyph->library, &stroker);
        FT_Stroker_Set(stroker, outline, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&edge, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    FT_Glyph_To_Bitmap(&body, FT_RENDER_MODE_NORMAL, nullptr, true);
    FT_Glyph_To_Bitmap(&edge, FT_RENDER_MODE_NORMAL, nullptr, true);
    auto* around = reinterpret_cast<FT_BitmapGlyph>(edge);
    AtlasRegion region = MakeRoom(int(around->bitmap.width), int(around->bitmap.rows));
    region.left = around->left;
    region.top = around->top;
    CopyChannel(region, reinterpret_cast<FT_BitmapGlyph>(body), 0);
    CopyChannel(region, around, 1);
    FT_Done_Glyph(body);
    FT_Done_Glyph(edge);
    return region;
}

const AtlasRegion& Atlas::Letter(FontWeight weight, char32_t letter, int pixels, float outline) {
    int edge = std::min(int(std::lround(outline * 4)) * 16, 1023 * 16);  // in 64ths of a pixel
    uint64_t key = uint64_t(letter) << 32 | uint64_t(pixels) << 16 | uint64_t(edge / 16) << 4 |
                   uint64_t(weight);
    if (auto cached = atlas.letters.find(key); cached != atlas.letters.end()) return cached->second;
    AtlasRegion region = DrawLetter(weight, letter, pixels, edge);  // may clear the atlas
    return atlas.letters[key] = region;
}

const AtlasRegion& Atlas::Sprite(const std::string& name, float density) {
    const SpriteArt* art = SpriteArt::Find(name);
    if (art && art->finest > 0) density = std::min(density, art->finest);
    std::string key = Text(name, '@', int(std::lround(density * 1000)));
    if (auto cached = atlas.sprites.find(key); cached != atlas.sprites.end()) return cached->second;
    AtlasRegion region;
    if (art) {
        SpriteBitmap bitmap = art->Draw(density);
        region = MakeRoom(bitmap.width, bitmap.height);
        for (int y = 0; y < region.height; ++y)
            std::copy_n(&bitmap.pixels[size_t(y) * bitmap.width * 4], bitmap.width * 4,
                        PixelAt(region, 0, y));
        constexpr int margin = SpriteBitmap::Margin;
        if (region.width > 0)
            region = {region.x + margin, region.y + margin, region.width - 2 * margin,
                      region.height - 2 * margin};
    }
    return atlas.sprites[key] = region;
}

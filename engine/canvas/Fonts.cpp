#include "engine/canvas/Fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <filesystem>

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/canvas/Atlas.h"

DESCRIBE_ENUM(FontWeight, Black, Bold)

struct FontFile {
    const char* path;
    bool isThin = false;
    bool hasHanLetters = false;  // has a face for each of HanLetters, in that order
};
static constexpr const char* Lato[] = {"/usr/share/fonts/truetype/lato/Lato-Black.ttf",
                                       "/usr/share/fonts/truetype/lato/Lato-Bold.ttf"};
// Fallbacks for letters that the weight's own font lacks, in order of preference.
static constexpr FontFile fallbacks[] = {
    {.path = "/usr/share/fonts/opentype/noto/NotoSansCJK-Black.ttc", .hasHanLetters = true},
    {.path = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", .hasHanLetters = true},
    {.path = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", .isThin = true},
    {.path = "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf"},
};

struct Font {
    FT_Face face;
    bool isThin;
};

static HanLetters hanLetters = HanLetters::Chinese;

void Fonts::Use(HanLetters letters) {
    if (std::exchange(hanLetters, letters) != letters) Atlas::Clear();
}

static std::vector<Font> Open(FontWeight weight) {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    std::vector<Font> fonts;
    auto add = [&](const FontFile& file) {
        FT_Face face = nullptr;
        int number = file.hasHanLetters ? int(hanLetters) : 0;
        if (std::filesystem::exists(file.path) && !FT_New_Face(library, file.path, number, &face))
            fonts.push_back({face, file.isThin});
    };
    add({Lato[int(weight)]});
    if (fonts.empty())
        LogWarning("the font ", Lato[int(weight)], " is missing (install the package fonts-lato)");
    for (const FontFile& file : fallbacks) add(file);
    return fonts;
}

static const Font* Find(FontWeight weight, char32_t letter) {
    static std::map<std::pair<FontWeight, HanLetters>, std::vector<Font>> opened;
    auto [entry, isNew] = opened.try_emplace({weight, hanLetters});
    const std::vector<Font>& all = isNew ? entry->second = Open(weight) : entry->second;
    for (const Font& font : all)
        if (FT_Get_Char_Index(font.face, letter)) return &font;
    return all.empty() ? nullptr : &all.front();  // which draws its symbol for missing letters
}

FT_FaceRec_* Fonts::FaceOf(FontWeight weight, char32_t letter, bool& isThin) {
    const Font* font = Find(weight, letter);
    isThin = font && font->isThin;
    return font ? font->face : nullptr;
}

static float Measure(FontWeight weight, char32_t before, char32_t letter) {
    const Font* font = Find(weight, letter);
    if (!font) return 0.55f;
    FT_UInt glyph = FT_Get_Char_Index(font->face, letter);
    FT_Load_Glyph(font->face, glyph, FT_LOAD_NO_SCALE);
    float width = float(font->face->glyph->advance.x);
    FT_Vector kerning{};
    if (before && Find(weight, before) == font)
        FT_Get_Kerning(font->face, FT_Get_Char_Index(font->face, before), glyph,
                       FT_KERNING_UNSCALED, &kerning);
    return (width + float(kerning.x)) / float(font->face->units_per_EM);
}

float Fonts::Advance(FontWeight weight, char32_t before, char32_t letter) {
    static std::unordered_map<uint64_t, float> known;
    uint64_t key = uint64_t(weight) << 60 | uint64_t(before) << 30 | letter;
    auto [entry, isNew] = known.try_emplace(key);
    if (isNew) entry->second = Measure(weight, before, letter);
    return entry->second;
}

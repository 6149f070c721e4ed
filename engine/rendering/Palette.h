// The game's colours by name, so that all figures and rooms match. A theme overrides some of them:
// the same stones are cream in the jungle and lilac at night.
#pragma once

#include <string>
#include <vector>

#include "engine/Math.h"

class ContentReader;
class Json;

class Palette {
public:
    static int Find(const std::string& name);  // -1 if there is none
    static const Color& At(int number);
    static const std::string& NameOf(int number);

    static const std::string& Theme();
    static void UseTheme(const std::string& name);  // empty for the default colours

    // The colours of another theme, by number. Themes are named in `themes` of palette.json.
    using Colors = std::vector<Color>;
    static const Colors& Of(const std::string& theme);
};

// A palette colour that follows the theme, or a fixed one: "Stone" or "#FF7A33". `named` is the
// number of the palette colour, or -1 for a fixed one.
struct PaintColor {
    PaintColor() = default;
    PaintColor(Color color) : own(color) {}
    PaintColor(const char* name) : named(Palette::Find(name)) {}

    Color Get() const { return named < 0 ? own : Palette::At(named); }
    Color In(const Palette::Colors& theme) const { return named < 0 ? own : theme[size_t(named)]; }

    Color own;
    int named = -1;
};
void ReadField(PaintColor& field, const Json& json, ContentReader& reader);
Json WriteField(const PaintColor& field);

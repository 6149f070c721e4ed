// Breaks text into lines and positions every letter, all in canvas units, so that lines break at
// the same words at any window size.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/canvas/Fonts.h"
#include "engine/canvas/Layouts.h"

struct TextStyle {
    float size = 40;
    FontWeight weight = FontWeight::Black;
    Alignment alignment = Alignment::Center;
    float lineSpacing = 1;
    bool isWrapped = true;
    bool hasTags = true;
    bool isBalanced = false;  // its lines are about equally long
    bool operator==(const TextStyle&) const = default;
};

struct PlacedLetter {
    char32_t letter;
    Vector2 pen;                 // on the baseline, relative to the centre of the box
    std::optional<Color> color;  // set by a tag around it
};

struct TextLayout {
    std::vector<PlacedLetter> letters;
    Vector2 size;  // of the text itself
    Vector2 end;   // the pen after the last letter

    TextLayout() = default;
    TextLayout(const std::string& text, const TextStyle& style, Vector2 box);
};

std::u32string FromUtf8(std::string_view text);  // invalid bytes become question marks
void AppendUtf8(std::string& text, char32_t letter);
std::string ToUpper(std::string_view text);  // for the game's languages, except the Turkish i
std::string FirstLetters(std::string_view text, size_t maxCount);

// Breaks a text into lines and gives every letter its place. All in the units of the canvas, so
// that lines break at the same words in every window.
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
    Vector2 pen;                 // on the base line, from the box's middle
    std::optional<Color> color;  // of a tag around it
};

struct TextLayout {
    std::vector<PlacedLetter> letters;
    Vector2 size;  // of the text itself
    Vector2 end;   // the pen after the last letter

    TextLayout() = default;
    TextLayout(const std::string& text, const TextStyle& style, Vector2 box);
};

std::u32string FromUtf8(std::string_view text);  // what is no UTF-8 becomes a question mark
void AppendUtf8(std::string& text, char32_t letter);
std::string ToUpper(std::string_view text);  // in all languages of the game
std::string FirstLetters(std::string_view text, size_t most);

// The letters of all languages, from fonts found at fixed places. Without any font texts keep their
// room and stay empty.
#pragma once

struct FT_FaceRec_;

enum class FontWeight { Black, Bold };  // names and numbers; longer texts
// Each of these languages writes some of their common letters in its own way.
enum class HanLetters { Japanese, Korean, Chinese };

class Fonts {
public:
    // In parts of the font size. A capital letter stands in the middle of its line.
    static constexpr float LineHeight = 1.2f;
    static constexpr float CapitalHeight = 0.72f;

    static void Use(HanLetters letters);  // where a font has them; else there are only Chinese ones

    // How far the pen moves for a letter, with what the one before it changes.
    static float Advance(FontWeight weight, char32_t before, char32_t letter);
    // The font that has the letter, or null; `isThin` when it must be drawn bolder to match.
    static FT_FaceRec_* FaceOf(FontWeight weight, char32_t letter, bool& isThin);
};

// Letters for all languages, from fonts at fixed paths. Without any font, text takes up its space
// but stays invisible.
#pragma once

struct FT_FaceRec_;

enum class FontWeight { Black, Bold };  // Black for names and numbers, Bold for longer texts
// These languages share characters, but draw some common ones differently.
enum class HanLetters { Japanese, Korean, Chinese };

class Fonts {
public:
    // As fractions of the font size. Capital letters are centred vertically in their line.
    static constexpr float LineHeight = 1.2f;
    static constexpr float CapitalHeight = 0.72f;

    static void Use(HanLetters letters);  // if a font has them; otherwise Chinese forms are used

    // Returns how far the pen advances for a letter, including kerning with the one before it.
    static float Advance(FontWeight weight, char32_t before, char32_t letter);
    // Returns the font to draw the letter with, or null if there are no fonts; `isThin` if the
    // letter must be emboldened to match.
    static FT_FaceRec_* FaceOf(FontWeight weight, char32_t letter, bool& isThin);
};

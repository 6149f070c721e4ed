// A text in its rectangle. Parts of it can have their own colour: "<color=red>No</color> gems".
// Turn off `hasTags` for anything that players have written.
#pragma once

#include <string>

#include "engine/canvas/Arranger.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/TextLayout.h"

class Label : public Graphic, public Arranger {
public:
    Label() { takesTouches = false; }

    const std::string& GetText() const { return text; }
    void SetText(std::string_view newText);
    // Counts the first number in the text up or down to this one within a second.
    void CountTo(int64_t number);
    void CountTo(const std::string& newText);  // counts to the first number of the new text

    // The size in use. Text that doesn't fit shrinks down to the smallest size, if that is above 0.
    float FontSize() const;
    float FullSize() const { return fontSize; }  // before shrinking
    void SetFontSize(float size, float smallest = 0);

    FontWeight weight = FontWeight::Black;
    Alignment alignment = Alignment::Center;
    float lineSpacing = 1;
    bool isWrapped = true;
    bool hasTags = true;
    bool isBalanced = false;  // no word is left alone on the last line
    float shown = 1;          // visible fraction, 0 to 1; hidden letters keep their space
    Color outlineColor = Color::FromHex(0x1D2440);
    float outline = 0;  // width

    // Resizes its rectangle to the text; wrapped text keeps its width.
    bool fits = false;
    Vector2 TextSize() const;
    Vector2 End() const;  // where the next letter would go, relative to its object

    // Returns whether the size has changed since it was last painted; for Brush.
    bool HasSizeChanged(float pixels) const {
        float before = std::exchange(paintedSize, pixels);
        return before > 0 && before != pixels;
    }

private:
    void OnDisable() override;  // completes the count, which would otherwise stop halfway
    void Arrange(Rect& rect) override;
    void Paint(Brush& brush, const CanvasState& state, const Rect& rect) const override;
    const TextLayout& Layout(Vector2 box) const;
    Routine Count(int64_t from, int64_t to, std::string before, std::string after);

    std::string text;
    float fontSize = 40, smallestSize = 0;

    RoutineHandle counting;
    std::string countedText, finalText;  // what the count has just shown, and will end with

    // The cached layout, and what it was made for.
    mutable TextLayout layout;
    mutable float usedSize = 0, paintedSize = 0;
    mutable std::string layoutText;
    mutable TextStyle layoutStyle;
    mutable Vector2 layoutBox;
    mutable float layoutSmallestSize = -1;
};

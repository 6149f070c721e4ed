// A text in its rectangle. Parts of it may have their own colour: "<color=red>No</color> gems".
// Whatever a player has written is shown without tags.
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
    // The first number in the text runs up or down to this one within a second.
    void CountTo(int64_t number);
    void CountTo(const std::string& newText);  // its first number runs to that of the new text

    // The size in use. With a smallest size above 0 a text that does not fit shrinks down to it.
    float FontSize() const;
    float FullSize() const { return fontSize; }  // before it shrinks
    void SetFontSize(float size, float smallest = 0);

    FontWeight weight = FontWeight::Black;
    Alignment alignment = Alignment::Center;
    float lineSpacing = 1;
    bool isWrapped = true;
    bool hasTags = true;
    bool isBalanced = false;  // no single word is left for the last line
    float shown = 1;          // how much of it is written yet, from 0 to 1; the rest keeps its room
    Color outlineColor = Color::FromHex(0x1D2440);
    float outline = 0;  // its width

    // Its rectangle takes the text's size; a text that is wrapped keeps its width.
    bool fits = false;
    Vector2 TextSize() const;
    Vector2 End() const;  // where the next letter would go, seen from its object

    // Whether the last picture showed it at another size; for its painter.
    bool HasGrown(float pixels) const {
        float before = std::exchange(shownSize, pixels);
        return before > 0 && before != pixels;
    }

private:
    void Arrange(Rect& rect) override;
    void Paint(Brush& brush, const CanvasState& state, const Rect& rect) const override;
    const TextLayout& Layout(Vector2 box) const;
    Routine Count(int64_t from, int64_t to, std::string before, std::string after);

    std::string text;
    float fontSize = 40, smallestSize = 0;

    RoutineHandle counting;

    // The last answer, and what it was for.
    mutable TextLayout layout;
    mutable float usedSize = 0, shownSize = 0;
    mutable std::string laidText;
    mutable TextStyle laidAsked;
    mutable Vector2 laidBox;
    mutable float laidSmallest = -1;
};

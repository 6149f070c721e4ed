// Put the children of a rectangle in order: one after the other, or in a grid. They leave out
// inactive and free ones.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/canvas/Arranger.h"

class ContentReader;
class Json;

enum class Alignment {
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight
};
Vector2 PartOf(Alignment alignment);  // (0, 0) for the lower left

// In content one number, [sideways, upright] or [left, top, right, bottom].
struct Margins {
    Margins(float all = 0) : Margins(all, all, all, all) {}
    Margins(float left, float top, float right, float bottom)
        : left(left), top(top), right(right), bottom(bottom) {}
    Vector2 Sum() const { return {left + right, top + bottom}; }

    float left, top, right, bottom;
};
void ReadField(Margins& field, const Json& json, ContentReader& reader);
Json WriteField(const Margins& field);

class Layout : public Component, public Arranger {
public:
    void Refresh();  // after code has changed its settings

private:
    void OnEnable() override { Refresh(); }
    void OnDisable() override { Refresh(); }
};

class ListLayout : public Layout {
public:
    bool isHorizontal = false;
    float spacing = 0;
    Margins margins;
    Alignment alignment = Alignment::Top;  // of the row as a whole, and of each child across it
    bool fillsAcross = false;              // each child gets the full width of a column, or height
    bool sharesLength = false;             // the children share the length evenly
    bool fits = false;                     // its own length follows the children

private:
    void Arrange(Rect& rect) override;
};

class GridLayout : public Layout {
public:
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    Margins margins;
    int columns = 0;  // 0: as many as there is room for
    Alignment alignment = Alignment::Top;
    bool fits = false;  // its own height follows the children

private:
    void Arrange(Rect& rect) override;
};

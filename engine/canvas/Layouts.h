// Layouts arrange the children of a rectangle in a list or grid. They skip inactive and free ones.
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
Vector2 AlignmentFraction(Alignment alignment);  // (0, 0) for the lower left

// In content: one number, [horizontal, vertical] or [left, top, right, bottom].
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
    void Refresh();  // call after changing its settings from code

private:
    void OnEnable() override { Refresh(); }
    void OnDisable() override { Refresh(); }
};

class ListLayout : public Layout {
public:
    bool isHorizontal = false;
    float spacing = 0;
    Margins margins;
    Alignment alignment = Alignment::Top;  // of the list as a whole, and of each child across it
    bool fillsAcross = false;              // children fill the column's width or the row's height
    bool sharesLength = false;             // the children share the length evenly
    bool fits = false;                     // its length adapts to the children

private:
    void Arrange(Rect& rect) override;
};

class GridLayout : public Layout {
public:
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    Margins margins;
    int columns = 0;  // 0: as many as fit
    Alignment alignment = Alignment::Top;
    bool fits = false;  // its height adapts to the children

private:
    void Arrange(Rect& rect) override;
};

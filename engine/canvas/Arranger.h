// Computes positions or sizes from a rectangle's contents: lists, grids, rectangles that fit their
// text. An object can have only one.
#pragma once

class Rect;

class Arranger {
public:
    // Sets the rectangle's size or its children's positions; called only after something has
    // changed.
    virtual void Arrange(Rect& rect) = 0;

protected:
    ~Arranger() = default;
};

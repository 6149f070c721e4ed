// Decides places or sizes from what its rectangle holds: lists, grids, texts that their rectangle
// fits. One component of an object at most.
#pragma once

class Rect;

class Arranger {
public:
    // Sets its rectangle's size or its children's places; asked only after something has changed.
    virtual void Arrange(Rect& rect) = 0;

protected:
    ~Arranger() = default;
};

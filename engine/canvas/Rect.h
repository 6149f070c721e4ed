// A UI rectangle, attached to its parent's rectangle by two anchors. Its size, offset and position
// are always up to date, even right after something around it has changed.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/SceneObject.h"

class ContentReader;
class Json;

// The part of the parent's rectangle that a rectangle follows, with (0, 0) at the lower left. In
// content: a name ("TopLeft", "Bottom"; "Fill", "FillTop", "FillLeft", "FillMiddle", "FillCenter"
// stretch) or two or four numbers.
struct Anchors {
    Anchors() = default;
    Anchors(Vector2 point) : min(point), max(point) {}
    Anchors(Vector2 min, Vector2 max) : min(min), max(max) {}
    bool operator==(const Anchors&) const = default;

    Vector2 min{0.5f, 0.5f}, max{0.5f, 0.5f};
};
void ReadField(Anchors& field, const Json& json, ContentReader& reader);
Json WriteField(const Anchors& field);

class Rect : public Component, private PositionRule {
public:
    Rect();
    ~Rect() override;

    Vector2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    void SetSize(Vector2 size);
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }

    // From the anchors to the pivot. Moving the object changes it as well.
    Vector2 Offset() const;
    void SetOffset(Vector2 newOffset);
    // Offsets of two corners from their anchors; right and up are positive.
    Vector2 LowerLeft() const;
    Vector2 UpperRight() const;
    void SetLowerLeft(Vector2 corner);
    void SetUpperRight(Vector2 corner);

    const Anchors& GetAnchors() const { return anchors; }
    void SetAnchors(const Anchors& newAnchors);  // keeps offset and relative size
    Vector2 Pivot() const { return pivot; }      // centre of rotation and scaling, 0 to 1
    void SetPivot(Vector2 newPivot);

    // Relative to its object.
    Vector2 Min() const { return -(pivot * Size()); }
    Vector2 Max() const { return (Vector2{1, 1} - pivot) * Size(); }
    Vector2 Center() const { return (Vector2{0.5f, 0.5f} - pivot) * Size(); }
    // Returns whether a screen point is inside.
    bool Contains(Vector2 screenPoint) const;
    Vector2 ToScreen(Vector2 point) const;  // from coordinates relative to its object
    Vector2 FromScreen(Vector2 screenPoint) const;

    bool isFree = false;    // ignored by the parent's layout
    bool isCanvas = false;  // set by the canvas on its own object, which then ignores any parent

    static Rect* Of(const SceneObject& object) { return static_cast<Rect*>(object.positionRule); }
    Rect* Parent() const;  // the parent object's; null on a canvas
    class Canvas* GetCanvas() const;
    void MarkDirty();            // call when its contents change, to update layouts
    void PutAt(Vector2 corner);  // for layouts; sets its lower left corner in the parent

private:
    Vector3 Place(Vector3 last) override;
    void OnPlaced(Vector3 position) override;
    void OnChildrenChanged() override;

    // Settle runs all layouts that affect this rectangle; the others use the current values.
    void Settle() const;
    Vector2 SizeNow() const;
    Vector2 AnchorPoint() const;
    void Arrange();

    Anchors anchors;
    Vector2 pivot{0.5f, 0.5f};
    Vector2 size{100, 100};  // relative to the distance between the anchors
    Vector2 offset;

    bool isArranged = false, isArranging = false, hasArranger = false;
    Vector2 arrangedSize;

    static inline uint64_t changes = 1;  // counts changes of any size or hierarchy
    mutable uint64_t settledAt = 0;      // value of `changes` when it last settled
};

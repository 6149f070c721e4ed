// A rectangle of the interface. It hangs on its parent's rectangle by two anchors and knows its
// size, offset and place at any moment, also right after something around it has changed.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/SceneObject.h"

class ContentReader;
class Json;

// The part of the parent's rectangle that a rectangle follows, (0, 0) at the lower left. In content
// a name ("TopLeft", "Bottom"; "Fill", "FillTop", "FillLeft", "FillMiddle", "FillCenter" stretch)
// or two or four numbers.
struct Anchors {
    Anchors() = default;
    Anchors(Vector2 point) : min(point), max(point) {}
    Anchors(Vector2 min, Vector2 max) : min(min), max(max) {}
    bool operator==(const Anchors&) const = default;

    Vector2 min{0.5f, 0.5f}, max{0.5f, 0.5f};
};
void ReadField(Anchors& field, const Json& json, ContentReader& reader);
Json WriteField(const Anchors& field);

class Rect : public Component, private PlaceRule {
public:
    Rect();
    ~Rect() override;

    Vector2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    void SetSize(Vector2 size);
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }

    // From the anchors to the pivot. Moving the object moves this too.
    Vector2 Offset() const;
    void SetOffset(Vector2 newOffset);
    // The distances of two corners from their anchors: right and up are positive.
    Vector2 LowerLeft() const;
    Vector2 UpperRight() const;
    void SetLowerLeft(Vector2 corner);
    void SetUpperRight(Vector2 corner);

    const Anchors& GetAnchors() const { return anchors; }
    void SetAnchors(const Anchors& newAnchors);  // keeps size beyond the anchors and offset
    Vector2 Pivot() const { return pivot; }      // the point that it turns and grows around, 0 to 1
    void SetPivot(Vector2 newPivot);

    // Its corners as seen from its object.
    Vector2 Min() const { return -(pivot * Size()); }
    Vector2 Max() const { return (Vector2{1, 1} - pivot) * Size(); }
    Vector2 Center() const { return (Vector2{0.5f, 0.5f} - pivot) * Size(); }
    // Whether a point of the screen lies in it.
    bool Contains(Vector2 screenPoint) const;
    Vector2 ToScreen(Vector2 point) const;  // from its object's own coordinates
    Vector2 FromScreen(Vector2 screenPoint) const;

    bool isFree = false;    // layouts of the parent leave it alone
    bool isCanvas = false;  // set by the canvas on its object: no parent concerns it

    static Rect* Of(const SceneObject& object) { return static_cast<Rect*>(object.placeRule); }
    Rect* Parent() const;  // of the parent object; null on a canvas
    class Canvas* GetCanvas() const;
    void Outdate();              // its contents have changed: layouts look again
    void PutAt(Vector2 corner);  // for layouts: its lower left corner in the parent's rectangle

private:
    Vector3 Place(Vector3 last) override;
    void OnPlaced(Vector3 position) override;
    void OnChildrenChanged() override;

    // The first lets all layouts finish that have a say; the others take what stands.
    void Settle() const;
    Vector2 SizeNow() const;
    Vector2 AnchorPoint() const;
    void Arrange();

    Anchors anchors;
    Vector2 pivot{0.5f, 0.5f};
    Vector2 size{100, 100};  // beyond the anchors
    Vector2 offset;

    bool isArranged = false, isArranging = false, hasArranger = false;
    Vector2 arrangedSize;

    static inline uint64_t changes = 1;  // of any size or tree
    mutable uint64_t settledAt = 0;      // nothing is to do until there is another one
};

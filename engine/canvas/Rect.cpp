#include "engine/canvas/Rect.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/canvas/Arranger.h"
#include "engine/canvas/Canvas.h"

static const std::pair<std::string_view, Anchors> anchorNames[] = {
    {"TopLeft", {{0, 1}}},
    {"Top", {{0.5f, 1}}},
    {"TopRight", {{1, 1}}},
    {"Left", {{0, 0.5f}}},
    {"Center", {{0.5f, 0.5f}}},
    {"Right", {{1, 0.5f}}},
    {"BottomLeft", {{0, 0}}},
    {"Bottom", {{0.5f, 0}}},
    {"BottomRight", {{1, 0}}},
    {"Fill", {{0, 0}, {1, 1}}},
    {"FillTop", {{0, 1}, {1, 1}}},
    {"FillMiddle", {{0, 0.5f}, {1, 0.5f}}},
    {"FillBottom", {{0, 0}, {1, 0}}},
    {"FillLeft", {{0, 0}, {0, 1}}},
    {"FillCenter", {{0.5f, 0}, {0.5f, 1}}},
    {"FillRight", {{1, 0}, {1, 1}}},
};

void ReadField(Anchors& field, const Json& json, ContentReader& reader) {
    for (const auto& [name, anchors] : anchorNames)
        if (json.IsText() && json.Text() == name) return void(field = anchors);
    auto number = [&](size_t i) { return float(json.At(i).Number()); };
    if (json.IsList() && json.Size() == 2)
        field = Vector2{number(0), number(1)};
    else if (json.IsList() && json.Size() == 4)
        field = {{number(0), number(1)}, {number(2), number(3)}};
    else
        reader.ReportMismatch(json, "the name of an anchor, or two or four numbers");
}
Json WriteField(const Anchors& field) {
    return WriteField(std::vector<float>{field.min.x, field.min.y, field.max.x, field.max.y});
}

DESCRIBE(Rect, Component, anchors, pivot, size, offset, isFree, SetWidth, SetHeight)

Rect::Rect() {
    if (object) object->positionRule = this;
}
Rect::~Rect() {
    if (object && object->positionRule == this) object->positionRule = nullptr;
}

Rect* Rect::Parent() const {
    SceneObject* parent = object->Parent();
    return parent && !isCanvas ? Of(*parent) : nullptr;
}

Canvas* Rect::GetCanvas() const {
    return object->GetInParents<Canvas>();
}

Vector2 Rect::SizeNow() const {
    if (anchors.min == anchors.max) return size;
    const Rect* parent = Parent();
    return parent ? size + (anchors.max - anchors.min) * parent->SizeNow() : size;
}

void Rect::Arrange() {
    if (isArranging || (isArranged && (!hasArranger || arrangedSize == SizeNow()))) return;
    Arranger* arranger = nullptr;
    for (Component* component : object->Components())
        if (!arranger && component->IsAlive() && component->IsEnabled())
            arranger = dynamic_cast<Arranger*>(component);
    hasArranger = arranger != nullptr;
    isArranged = true;
    if (!hasArranger) return;
    isArranging = true;
    arranger->Arrange(*this);
    isArranging = false;
    arrangedSize = SizeNow();
}

void Rect::Settle() const {
    if (settledAt == changes) return;
    uint64_t start = changes;
    if (const Rect* parent = Parent()) parent->Settle();
    const_cast<Rect*>(this)->Arrange();
    settledAt = start;
}

Vector2 Rect::Size() const {
    Settle();
    return SizeNow();
}

void Rect::MarkDirty() {
    ++changes;
    if (isArranging) return;
    isArranged = false;
    object->PoseChanged();
    // A parent that is already outdated has notified its own parent.
    Rect* parent = Parent();
    if (parent && parent->isArranged && parent->hasArranger) parent->MarkDirty();
}

void Rect::OnChildrenChanged() {
    ++changes;
    if (!isArranged || hasArranger) MarkDirty();
}

void Rect::SetSize(Vector2 newSize) {
    Vector2 change = newSize - SizeNow();
    if (change == Vector2{}) return;
    size += change;
    MarkDirty();
}

Vector2 Rect::Offset() const {
    Settle();
    return offset;
}

void Rect::SetOffset(Vector2 newOffset) {
    if (offset == newOffset) return;
    offset = newOffset;
    object->PoseChanged();
}

void Rect::SetAnchors(const Anchors& newAnchors) {
    if (anchors == newAnchors) return;
    anchors = newAnchors;
    MarkDirty();
}

void Rect::SetPivot(Vector2 newPivot) {
    pivot = newPivot;
    object->PoseChanged();
}

Vector2 Rect::LowerLeft() const {
    return Offset() - pivot * size;
}
Vector2 Rect::UpperRight() const {
    return Offset() + (Vector2{1, 1} - pivot) * size;
}
void Rect::SetLowerLeft(Vector2 corner) {
    Vector2 growth = LowerLeft() - corner;
    offset -= growth * (Vector2{1, 1} - pivot);
    size += growth;
    MarkDirty();
}
void Rect::SetUpperRight(Vector2 corner) {
    Vector2 growth = corner - UpperRight();
    offset += growth * pivot;
    size += growth;
    MarkDirty();
}

Vector2 Rect::AnchorPoint() const {
    const Rect* parent = Parent();
    if (!parent) return {};
    Vector2 fraction = anchors.min + (anchors.max - anchors.min) * pivot;
    return parent->SizeNow() * (fraction - parent->pivot);
}

Vector3 Rect::Place(Vector3 last) {
    if (!Parent()) return last;
    Settle();
    Vector2 place = AnchorPoint() + offset;
    return {place.x, place.y, last.z};
}

void Rect::OnPlaced(Vector3 position) {
    if (Parent()) offset = Vector2{position.x, position.y} - AnchorPoint();
}

void Rect::PutAt(Vector2 corner) {
    SetOffset(corner + pivot * SizeNow() - AnchorPoint());
}

// Computes the pose relative to the canvas; returns false if there is no canvas.
static bool FindCanvasPose(const SceneObject& object, CanvasState& state) {
    if (object.Get<Canvas>()) return true;
    if (!object.Parent() || !FindCanvasPose(*object.Parent(), state)) return false;
    state.Enter(object);
    return true;
}

Vector2 Rect::FromScreen(Vector2 screenPoint) const {
    const Canvas* canvas = GetCanvas();
    CanvasState state;
    if (!canvas || !FindCanvasPose(*object, state)) return {1e9f, 1e9f};
    return state.FromCanvas(canvas->FromScreen(screenPoint));
}

Vector2 Rect::ToScreen(Vector2 point) const {
    const Canvas* canvas = GetCanvas();
    CanvasState state;
    return canvas && FindCanvasPose(*object, state) ? canvas->ToScreen(state.ToCanvas(point))
                                                    : Vector2{};
}

bool Rect::Contains(Vector2 screenPoint) const {
    Vector2 point = FromScreen(screenPoint), min = Min(), max = Max();
    return point.x >= min.x && point.y >= min.y && point.x < max.x && point.y < max.y;
}

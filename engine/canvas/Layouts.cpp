#include "engine/canvas/Layouts.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/canvas/Rect.h"

void ReadField(Margins& field, const Json& json, ContentReader& reader) {
    auto number = [&](size_t i) { return float(json.At(i).Number()); };
    if (json.IsNumber())
        field.left = field.top = field.right = field.bottom = float(json.Number());
    else if (json.IsList() && json.Size() == 2)
        field = {number(0), number(1), number(0), number(1)};
    else if (json.IsList() && json.Size() == 4)
        field = {number(0), number(1), number(2), number(3)};
    else
        reader.ReportMismatch(json, "one, two or four numbers");
}
Json WriteField(const Margins& field) {
    return WriteField(std::vector<float>{field.left, field.top, field.right, field.bottom});
}

DESCRIBE_ENUM(Alignment, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom,
              BottomRight)
DESCRIBE(Layout, Component, Refresh)
DESCRIBE(ListLayout, Layout, isHorizontal, spacing, margins, alignment, fillsAcross, sharesLength,
         fits)
DESCRIBE(GridLayout, Layout, cellSize, spacing, margins, columns, alignment, fits)

void Layout::Refresh() {
    if (Rect* rect = Rect::Of(*object)) rect->MarkDirty();
}

Vector2 AlignmentFraction(Alignment alignment) {
    return {float(int(alignment) % 3) / 2, 1 - float(int(alignment) / 3) / 2};
}

static std::vector<Rect*> ItemsOf(const Rect& rect) {
    std::vector<Rect*> items;
    for (SceneObject* child : rect.object->Children()) {
        Rect* item = Rect::Of(*child);
        if (item && !item->isFree && child->IsAlive() && child->IsActiveSelf())
            items.push_back(item);
    }
    return items;
}

// Returns the lower left corner of a box aligned in the rectangle, within the margins.
static Vector2 CornerOf(const Rect& rect, const Margins& margins, Alignment alignment,
                        Vector2 boxSize) {
    Vector2 room = rect.Size() - margins.Sum() - boxSize;
    return rect.Min() + Vector2{margins.left, margins.bottom} + room * AlignmentFraction(alignment);
}

void ListLayout::Arrange(Rect& rect) {
    std::vector<Rect*> items = ItemsOf(rect);
    float gaps = spacing * float(std::max(int(items.size()) - 1, 0));
    auto along = [&](Vector2& size) -> float& { return isHorizontal ? size.x : size.y; };
    auto across = [&](Vector2& size) -> float& { return isHorizontal ? size.y : size.x; };

    Vector2 room = rect.Size() - margins.Sum();
    Vector2 block;  // size of all children together
    for (Rect* item : items) {
        Vector2 size = item->Size();
        if (fillsAcross) across(size) = across(room);
        if (sharesLength) along(size) = (along(room) - gaps) / float(items.size());
        item->SetSize(size);
        size = item->Size();  // text may have grown taller at its new width
        along(block) += size.*(isHorizontal ? &Vector2::x : &Vector2::y);
        across(block) = std::max(across(block), across(size));
    }
    along(block) += gaps;
    if (fits) {
        Vector2 size = rect.Size();
        along(size) = along(block) + (isHorizontal ? margins.Sum().x : margins.Sum().y);
        rect.SetSize(size);
    }

    Vector2 corner = CornerOf(rect, margins, alignment, block);
    if (!isHorizontal) corner.y += block.y;
    for (Rect* item : items) {
        Vector2 size = item->Size();
        Vector2 slack = (block - size) * AlignmentFraction(alignment);
        if (isHorizontal) {
            item->PutAt({corner.x, corner.y + slack.y});
            corner.x += size.x + spacing;
        } else {
            item->PutAt({corner.x + slack.x, corner.y - size.y});
            corner.y -= size.y + spacing;
        }
    }
}

void GridLayout::Arrange(Rect& rect) {
    std::vector<Rect*> items = ItemsOf(rect);
    Vector2 pitch = cellSize + spacing;
    int perRow = columns;
    if (perRow <= 0 && pitch.x > 0)
        perRow = TruncateToInt((rect.Size().x - margins.Sum().x + spacing.x + 0.01f) / pitch.x);
    perRow = std::max(perRow, 1);
    int rows = (int(items.size()) + perRow - 1) / perRow;

    int widest = std::min(perRow, int(items.size()));
    Vector2 block = pitch * Vector2{float(widest), float(rows)} - spacing;
    if (items.empty()) block = {};
    if (fits) rect.SetSize({rect.Size().x, block.y + margins.Sum().y});
    Vector2 corner = CornerOf(rect, margins, alignment, block);
    for (int i = 0; i < int(items.size()); ++i) {
        items[i]->SetSize(cellSize);
        items[i]->PutAt(corner + pitch * Vector2{float(i % perRow), float(rows - 1 - i / perRow)});
    }
}

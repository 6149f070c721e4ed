#include "engine/canvas/Canvas.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/Screen.h"
#include "engine/canvas/Rect.h"

DESCRIBE(Canvas, Component, camera, distance, isInWorld, sortingOrder, reference, match)

void Canvas::SetMatch(float newMatch) {
    if (match == newMatch) return;
    match = newMatch;
    if (Rect* rect = Rect::Of(*object)) rect->Outdate();
}

void Canvas::OnEnable() {
    Follow();
}

static float ScaleFor(Vector2 reference, float match) {
    Vector2 scales{Screen::Size().x / reference.x, Screen::Size().y / reference.y};
    if (match < 0) return std::min(scales.x, scales.y);
    return std::pow(scales.x, 1 - match) * std::pow(scales.y, match);
}

void Canvas::Arrange(Rect& rect) {
    seenScreen = Screen::Size();
    if (!isInWorld) rect.SetSize(seenScreen / ScaleFor(reference, match));
}

float Canvas::UnitsToPoints() const {
    return ScaleFor(reference, match);
}

Vector2 Canvas::ToScreen(Vector2 point) const {
    return point * UnitsToPoints() + Screen::Size() * 0.5f;
}

Vector2 Canvas::FromScreen(Vector2 screenPoint) const {
    return (screenPoint - Screen::Size() * 0.5f) / UnitsToPoints();
}

void Canvas::Follow() {
    Rect* rect = Rect::Of(*object);
    if (rect && seenScreen != Screen::Size()) rect->Outdate();
}

std::vector<Canvas*> Canvas::All() {
    std::vector<Canvas*> all = Scenes::FindAll<Canvas>();
    std::erase_if(all, [](Canvas* canvas) { return !canvas->IsEnabled(); });
    std::stable_sort(all.begin(), all.end(), [](const Canvas* a, const Canvas* b) {
        return a->sortingOrder < b->sortingOrder;
    });
    return all;
}

void Canvas::FollowScreen() {
    for (Canvas* canvas : All()) canvas->Follow();
}

#include "engine/canvas/Canvas.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/Screen.h"
#include "engine/canvas/Brush.h"
#include "engine/canvas/CanvasWalk.h"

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

std::vector<CanvasVertex> Canvas::Paint(float density, Vector2 pixels) const {
    Brush brush(density, pixels * 0.5f);
    // Once more when the atlas was full and has begun anew on the way.
    for (int turn = 0; turn < 2; ++turn) {
        Atlas::Pixels();
        int generation = Atlas::Generation();
        brush.vertices.clear();
        WalkCanvas(*this, [&](SceneObject&, const Rect& rect, const CanvasState& state,
                              const CanvasParts& parts) {
            if (state.opacity == 0) return false;
            for (const CanvasPart* part : parts) part->Paint(brush, state, rect);
            return true;
        });
        if (generation == Atlas::Generation()) break;
    }
    return std::move(brush.vertices);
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

#include "engine/canvas/Canvas.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/Screen.h"
#include "engine/canvas/Brush.h"
#include "engine/canvas/CanvasWalk.h"
#include "engine/rendering/Camera.h"

DESCRIBE(Canvas, Component, camera, liesOverAll, distance, isInWorld, sortingOrder, reference,
         match)

void Canvas::SetMatch(float newMatch) {
    if (match == newMatch) return;
    match = newMatch;
    if (Rect* rect = Rect::Of(*object)) rect->MarkDirty();
}

Camera* Canvas::Eye() const {
    if (liesOverAll) {
        std::vector<Camera*> painting = Camera::OnScreen();
        return painting.empty() ? nullptr : painting.back();
    }
    return camera ? camera.Get() : Camera::Main();
}

float Canvas::UnitsToPoints() const {
    Vector2 scales{Screen::Size().x / reference.x, Screen::Size().y / reference.y};
    if (match < 0) return std::min(scales.x, scales.y);
    return std::pow(scales.x, 1 - match) * std::pow(scales.y, match);
}

void Canvas::Arrange(Rect& rect) {
    lastScreenSize = Screen::Size();
    if (!isInWorld) rect.SetSize(lastScreenSize / UnitsToPoints());
}

Vector2 Canvas::ToScreen(Vector2 point) const {
    if (!isInWorld) return point * UnitsToPoints() + Screen::Size() * 0.5f;
    const Camera* eye = Eye();
    Vector3 projected = eye ? eye->ToScreen(object->ToWorld({point.x, point.y, 0})) : Vector3{};
    return {projected.x, projected.y};
}

Vector2 Canvas::FromScreen(Vector2 screenPoint) const {
    if (!isInWorld) return (screenPoint - Screen::Size() * 0.5f) / UnitsToPoints();
    constexpr Vector2 nowhere{1e9f, 1e9f};
    const Camera* eye = Eye();
    if (!eye) return nowhere;
    // Intersects the ray through that screen point with the canvas.
    Vector3 near = eye->FromScreen({screenPoint.x, screenPoint.y, eye->nearClip});
    Vector3 along = eye->FromScreen({screenPoint.x, screenPoint.y, eye->farClip}) - near;
    float steep = Dot(along, object->Forward());
    if (steep == 0) return nowhere;
    float part = Dot(object->Position() - near, object->Forward()) / steep;
    Vector3 hit = object->ToLocal(near + along * part);
    return part >= 0 ? Vector2{hit.x, hit.y} : nowhere;
}

void Canvas::Follow() {
    Rect* rect = Rect::Of(*object);
    if (!rect) return;
    rect->isCanvas = true;
    if (isInWorld) return;
    if (lastScreenSize != Screen::Size()) rect->MarkDirty();
    const Camera* eye = Eye();
    if (!eye) return;
    float depth = distance > 0 ? distance : eye->nearClip * 1.05f;
    Vector3 position = eye->object->Position() + eye->object->Forward() * depth;
    Vector3 scale = Vector3::One() * (eye->HeightAt(depth) / rect->Height());
    if (const SceneObject* parent = object->Parent()) {
        Vector3 parentScale = parent->Scale();
        scale = {scale.x / parentScale.x, scale.y / parentScale.y, scale.z / parentScale.z};
    }
    // Sets only what has changed, since every change forces all positions below to be recomputed.
    if (object->LocalScale() != scale) object->SetLocalScale(scale);
    if (object->Rotation() != eye->object->Rotation()) object->SetRotation(eye->object->Rotation());
    if (object->Position() != position) object->SetPosition(position);
}

Brush Canvas::Paint(float density, Vector2 pixels) const {
    Brush brush(density, pixels * 0.5f);
    WalkCanvas(*this, [&](SceneObject&, const Rect& rect, const CanvasState& state,
                          const CanvasParts& parts) {
        if (state.opacity == 0) return false;
        if (!state.IsInView(rect)) return true;
        for (const CanvasPart* part : parts) part->Paint(brush, state, rect);
        return true;
    });
    return brush;
}

// Every canvas in order of creation, including inactive ones and those of templates.
static std::vector<Canvas*> canvases;

Canvas::Canvas() {
    canvases.push_back(this);
}
Canvas::~Canvas() {
    std::erase(canvases, this);
}

std::vector<Canvas*> Canvas::All() {
    std::vector<Canvas*> all;
    for (Canvas* canvas : canvases) {
        if (!canvas->IsAlive() || !canvas->IsActiveAndEnabled()) continue;
        if (canvas->camera && !canvas->camera->IsActiveAndEnabled()) continue;  // invisible
        all.push_back(canvas);
    }
    // Later cameras paint over earlier ones.
    std::ranges::stable_sort(all, {}, [cameras = Camera::OnScreen()](const Canvas* canvas) {
        auto cameraOrder =
            cameras.rend() - std::find(cameras.rbegin(), cameras.rend(), canvas->Eye());
        return std::pair(cameraOrder, canvas->sortingOrder);
    });
    return all;
}

void Canvas::FollowScreen() {
    for (Canvas* canvas : All()) canvas->Follow();
}

// Visits the active objects of a canvas from back to front, each with the state it inherits.
#pragma once

#include "engine/SceneObject.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Rect.h"

using CanvasParts = std::vector<const CanvasPart*>;

inline void CollectParts(const SceneObject& object, CanvasParts& parts) {
    for (Component* component : object.Components())
        if (component->IsAlive() && component->IsEnabled())
            if (auto* part = dynamic_cast<const CanvasPart*>(component)) parts.push_back(part);
}

// visit(object, rect, state, parts) returns whether to continue below the object.
template <class Visit>
void WalkBelow(const SceneObject& parent, const CanvasState& state, Visit&& visit) {
    for (SceneObject* child : parent.Children()) {
        if (!child->IsAlive() || !child->IsActiveSelf()) continue;
        const Rect* rect = Rect::Of(*child);
        if (rect && rect->isCanvas) continue;  // nested canvases are walked separately
        CanvasState own = state;
        own.Enter(*child);
        if (rect) {
            CanvasParts parts;
            CollectParts(*child, parts);
            for (const CanvasPart* part : parts) part->Apply(own, *rect);
            if (!visit(*child, *rect, own, parts)) continue;
        }
        WalkBelow(*child, own, visit);
    }
}

template <class Visit>
void WalkCanvas(const Canvas& canvas, Visit&& visit) {
    const Rect* rect = Rect::Of(*canvas.object);
    if (!rect) return;
    CanvasState state;
    if (!canvas.isInWorld) {
        state.low = rect->Min();
        state.high = rect->Max();
    }
    for (const SceneObject* above = canvas.object->Parent(); above; above = above->Parent())
        if (const CanvasPart* group = above->Get<CanvasGroup>()) group->Apply(state, *rect);
    CanvasParts parts;
    CollectParts(*canvas.object, parts);
    for (const CanvasPart* part : parts) part->Apply(state, *rect);
    if (visit(*canvas.object, *rect, state, parts)) WalkBelow(*canvas.object, state, visit);
}

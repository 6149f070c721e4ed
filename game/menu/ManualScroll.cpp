#include "game/menu/ManualScroll.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/SceneObject.h"
#include "engine/canvas/ScrollView.h"

DESCRIBE(ManualScroll, Component, AncorPoint, Speed)

ScrollView* ManualScroll::GetScrollRect() const {
    return object->Get<ScrollView>();
}

// How far the content has to move to bring the point to the anchor. Positive is up.
float ManualScroll::DeltaTo(const SceneObject& point, const SceneObject& anchor) const {
    return object->ToLocal(anchor.Position()).y - object->ToLocal(point.Position()).y;
}

bool ManualScroll::MoveBy(float distance) {
    ScrollView& list = *GetScrollRect();
    list.velocity = {};
    list.content->SetOffset(list.content->Offset() + Vector2{0, distance});
    float position = list.Position().y;
    bool isPastTop = distance < 0 && position > 1, isPastBottom = distance > 0 && position < 0;
    if (isPastTop || isPastBottom) list.SetPosition({list.Position().x, isPastTop ? 1.0f : 0.0f});
    return !isPastTop && !isPastBottom;
}

void ManualScroll::ScrollToInstantWithOffset(const SceneObject& point, float offsetY) {
    MoveBy(DeltaTo(point, *AncorPoint) - offsetY);
}
void ManualScroll::ScrollToTransform(const SceneObject& point, const SceneObject& scrollTo) {
    MoveBy(DeltaTo(point, scrollTo));
}

void ManualScroll::ScrollToWithOffset(const SceneObject& point, float offset) {
    StopRoutine(gliding);
    gliding = StartRoutine(Glide(DeltaTo(point, *AncorPoint) - offset));
}

// Slows down towards the end. Stops early at the end of the list, or when the screen is touched.
Routine ManualScroll::Glide(float distance) {
    float scrolled = 0;
    for (float progress = 0; progress < 1;) {
        progress = std::min(progress + Speed * FrameTime(), 1.0f);
        float next = distance * progress * (2 - progress);
        if (!MoveBy(next - std::exchange(scrolled, next))) co_return;
        co_await NextFrame();
        if (Input::Pointer()) co_return;
    }
}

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

// Positive is up.
float ManualScroll::DeltaTo(const SceneObject& point, const SceneObject& anchor) const {
    return object->ToLocal(anchor.Position()).y - object->ToLocal(point.Position()).y;
}

bool ManualScroll::MoveBy(float way) {
    ScrollView& list = *GetScrollRect();
    list.velocity = {};
    list.content->SetOffset(list.content->Offset() + Vector2{0, way});
    float place = list.Position().y;
    bool isPastTop = way < 0 && place > 1, isPastBottom = way > 0 && place < 0;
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
Routine ManualScroll::Glide(float way) {
    float gone = 0;
    for (float part = 0; part < 1;) {
        part = std::min(part + Speed * FrameTime(), 1.0f);
        float next = way * part * (2 - part);
        if (!MoveBy(next - std::exchange(gone, next))) co_return;
        co_await NextFrame();
        if (Input::Pointer()) co_return;
    }
}

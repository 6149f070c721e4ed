#include "game/menu/SnapScroll.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Screen.h"

DESCRIBE(SnapScroll, ScrollView, snapSpeed, snapCenter, currentObjectIndex)

static constexpr double LongestSwipe = 0.2;  // seconds; a swipe moves on by exactly one card
static constexpr float FarthestCard = 1000;

SnapScroll::SnapScroll() {
    isHorizontal = true;
    isVertical = isBound = false;
}

void SnapScroll::OnEnable() {
    StartRoutine(Begin());
}

Routine SnapScroll::Begin() {
    co_await NextFrame();
    const auto& cards = content->object->Children();
    for (SceneObject* card : cards)
        if (auto* callbacks = card->Get<ISnapScrollCallbacks>()) callbacks->OnDeactivateCallback();
    if (currentObjectIndex >= int(cards.size())) co_return;
    content->SetOffset(content->Offset() + Vector2{DeltaTo(*cards[size_t(currentObjectIndex)]), 0});
    Activate();
}

float SnapScroll::DeltaTo(const SceneObject& card) const {
    return object->ToLocal(snapCenter->Position()).x - object->ToLocal(card.Position()).x;
}

void SnapScroll::Activate() {
    velocity = {};
    currentActive =
        content->object->Children()[size_t(currentObjectIndex)]->Get<ISnapScrollCallbacks>();
    if (currentActive) currentActive->OnActivateCallback();
}

void SnapScroll::OnDragBegin(const PointerEvent& pointer) {
    ScrollView::OnDragBegin(pointer);
    StopAllRoutines();
    draggedSince = UnscaledTime();
    if (currentActive) currentActive->OnDeactivateCallback();
    currentActive = nullptr;
}

void SnapScroll::OnDrag(const PointerEvent& pointer) {
    ScrollView::OnDrag(pointer);
    if (pointer.moved.x != 0) lastMove = pointer.moved.x;
}

int SnapScroll::NearestCard() const {
    const auto& cards = content->object->Children();
    int nearest = 0;
    float shortest = FarthestCard;
    for (int i = 0; i < int(cards.size()); ++i) {
        float distance = std::abs(DeltaTo(*cards[size_t(i)]));
        if (distance < shortest) nearest = i, shortest = distance;
    }
    return nearest;
}

void SnapScroll::OnDragEnd(const PointerEvent& pointer) {
    ScrollView::OnDragEnd(pointer);
    int last = int(content->object->Children().size()) - 1;
    if (last < 0) return;
    bool isSwipe = UnscaledTime() - draggedSince < LongestSwipe;
    int next = currentObjectIndex + (lastMove > 0 ? -1 : 1);
    currentObjectIndex = isSwipe ? std::clamp(next, 0, last) : NearestCard();
    StartRoutine(Snap());
}

Routine SnapScroll::Snap() {
    while (true) {
        velocity = {};
        const auto& cards = content->object->Children();
        float delta = DeltaTo(*cards[size_t(currentObjectIndex)]);
        if (std::abs(delta) < 0.3f) break;
        float step = MoveTowards(0, delta, snapSpeed * Screen::Width * FrameTime());
        content->SetOffset(content->Offset() + Vector2{step, 0});
        co_await NextFrame();
    }
    Activate();
}

// No scene of the game uses this: a row of cards that is dragged sideways. One of them always snaps
// to the middle, and is notified.
#pragma once

#include "engine/canvas/ScrollView.h"

// Implemented by the cards.
class ISnapScrollCallbacks {
public:
    virtual void OnActivateCallback() = 0;
    virtual void OnDeactivateCallback() = 0;
};

class SnapScroll : public ScrollView {
public:
    SnapScroll();
    Ref<SceneObject> snapCenter;
    float snapSpeed = 3;  // screen widths per second
    int currentObjectIndex = 0;

    void OnDragBegin(const PointerEvent& pointer) override;
    void OnDrag(const PointerEvent& pointer) override;
    void OnDragEnd(const PointerEvent& pointer) override;

protected:
    void OnEnable() override;

private:
    Routine Begin();
    Routine Snap();
    void Activate();
    int NearestCard() const;
    float DeltaTo(const SceneObject& card) const;  // how far to move the content to centre the card

    Ref<ISnapScrollCallbacks> currentActive;
    double draggedSince = 0;
    float lastMove = 0;  // positive to the right
};

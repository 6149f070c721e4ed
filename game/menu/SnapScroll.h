// No scene of the game uses this: a row of cards that the finger moves sideways. One of them always
// comes to rest in the middle, and is told so.
#pragma once

#include "engine/canvas/ScrollView.h"

// For the cards.
class ISnapScrollCallbacks {
public:
    virtual void OnActivateCallback() = 0;
    virtual void OnDeactivateCallback() = 0;
};

class SnapScroll : public ScrollView {
public:
    SnapScroll();
    Ref<SceneObject> snapCenter;
    float snapSpeed = 3;  // widths of the screen a second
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
    float WayTo(const SceneObject& card) const;  // of the content, to have it in the middle

    Ref<ISnapScrollCallbacks> currentActive;
    double draggedSince = 0;
    float lastMove = 0;  // above 0 to the right
};

// Scrolls a point in a long list to the anchor, but never past the ends of the list.
#pragma once

#include "engine/Component.h"

class ScrollView;

class ManualScroll : public Component {
public:
    Ref<SceneObject> AncorPoint;
    float Speed = 2;  // 1 / seconds that scrolling takes

    void ScrollTo(const SceneObject& point) { ScrollToWithOffset(point, 0); }
    // The point stops that far below the anchor, in canvas units.
    void ScrollToWithOffset(const SceneObject& point, float offset);
    void ScrollToInstant(const SceneObject& point) { ScrollToInstantWithOffset(point, 0); }
    void ScrollToInstantWithOffset(const SceneObject& point, float offsetY);
    void ScrollToTransform(const SceneObject& point, const SceneObject& scrollTo);
    ScrollView* GetScrollRect() const;

private:
    Routine Glide(float distance);
    float DeltaTo(const SceneObject& point, const SceneObject& anchor) const;
    bool MoveBy(float distance);  // returns false at the end of the list

    RoutineHandle gliding;
};

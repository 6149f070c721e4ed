// Brings a place of a long list to its anchor, but never pulls the list past its ends.
#pragma once

#include "engine/Component.h"

class ScrollView;

class ManualScroll : public Component {
public:
    Ref<SceneObject> AncorPoint;
    float Speed = 2;  // parts of the way a second

    void ScrollTo(const SceneObject& point) { ScrollToWithOffset(point, 0); }
    // The point comes to rest that much below the anchor, in the canvas's units.
    void ScrollToWithOffset(const SceneObject& point, float offset);
    void ScrollToInstant(const SceneObject& point) { ScrollToInstantWithOffset(point, 0); }
    void ScrollToInstantWithOffset(const SceneObject& point, float offsetY);
    void ScrollToTransform(const SceneObject& point, const SceneObject& scrollTo);
    ScrollView* GetScrollRect() const;

private:
    Routine Glide(float way);
    float WayTo(const SceneObject& point, const SceneObject& anchor) const;
    bool MoveBy(float way);  // false when that was too far

    RoutineHandle gliding;
};

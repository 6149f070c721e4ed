// A part of the chapter map. Its dots and gifts exist only while it is in view.
#pragma once

#include <vector>

#include "engine/Component.h"

class ChapterPoint;
class SplineController;

class MapSegmentController : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    bool IsInView() const;

    std::vector<Ref<SplineController>> splineControllers;
    std::vector<Ref<ChapterPoint>> chapterPoints;
    Ref<SceneObject> top, bottom;            // of the visible area
    Ref<SceneObject> topPoint, bottomPoint;  // of this part
    bool execute = false;                    // this part is out of view
};

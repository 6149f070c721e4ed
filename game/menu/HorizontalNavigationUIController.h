// Gives the tabs of the menu's bar their widths: the open page's tab takes more room.
#pragma once

#include <vector>

#include "engine/Component.h"

class Rect;

class HorizontalNavigationUIController : public Component {
public:
    void Strech(Ref<Rect> compToStrech);

protected:
    void OnFirstFrame() override;

private:
    Routine Widen(Ref<Rect> chosen);

    std::vector<Ref<Rect>> contents;  // in the order of the pages
    Ref<Rect> referenceCanvas;        // as wide as all of them together
    float strechSpeed = 4;            // parts of the way a second
    RoutineHandle widening;
};

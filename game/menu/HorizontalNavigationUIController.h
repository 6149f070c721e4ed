// Sets the widths of the tabs in the menu bar. The open page's tab is wider.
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
    Ref<Rect> referenceCanvas;        // as wide as all tabs together
    float strechSpeed = 4;            // 1 / seconds that the change takes
    RoutineHandle widening;
};

// The pages of the menu, side by side; exists while the menu does.
#pragma once

#include "engine/Component.h"

class ScreenScroll : public Component {
public:
    static inline Ref<ScreenScroll> Instance;
    SceneObject* GetCurrentlyActiveScreen() const { return currentScreen.Get(); }

private:
    Ref<SceneObject> currentScreen;
};

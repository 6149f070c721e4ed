// The two halves of the menu between which the search for a partner changes over.
#pragma once

#include "engine/Component.h"

class CanvasGroup;

class Screens : public Component {
public:
    static inline Ref<Screens> Instance;

    Ref<CanvasGroup> MainMenu, WaitingScreen;

protected:
    void OnCreate() override;
};

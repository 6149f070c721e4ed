// The two menu screens between which the partner search switches.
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

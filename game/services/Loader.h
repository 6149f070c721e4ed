// Covers the menu while waiting for a shop or the backend, but never for too long.
#pragma once

#include "engine/Component.h"

class CanvasGroup;

class Loader : public Component {
public:
    static inline Ref<Loader> Instance;

    void EnableLoader();
    void DisableLoader();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    static constexpr float MaxSeconds = 20;

    Ref<class CanvasGroup> CanvasGroup;
    float _timeout = MaxSeconds;
    bool _isTimerOn = false;
};

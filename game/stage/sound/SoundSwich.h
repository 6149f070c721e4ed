// A loudspeaker icon that turns music and sound off and on together.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Touches.h"

class SoundSwich : public Component, public PointerClickReceiver {
public:
    static inline bool active = true;  // shared by all such icons

    void OnPointerClick(const PointerEvent& pointer) override;

protected:
    void OnFrame() override;  // follows the separate switches in the settings

private:
    Ref<SceneObject> onObject, offObject;
};

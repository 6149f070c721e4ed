// A picture of a loudspeaker that turns music and sound off and on together.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Touches.h"

class SoundSwich : public Component, public PointerClickReceiver {
public:
    static inline bool active = true;  // shared by all of them

    void OnPointerClick(const PointerEvent& pointer) override;

protected:
    void OnFrame() override;  // the settings have switches of their own

private:
    Ref<SceneObject> onObject, offObject;
};

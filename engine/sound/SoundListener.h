// Positioned sounds are heard from the object with this component; if there are several, from the
// one enabled last.
#pragma once

#include "engine/Component.h"

class SoundListener : public Component {
protected:
    void OnEnable() override;
};

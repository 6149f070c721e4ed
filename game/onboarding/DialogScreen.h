// Shows a talk between figures.
#pragma once

#include "engine/Component.h"
#include "game/onboarding/DialogData.h"

class DialogScreen : public Component {
public:
    static inline Ref<DialogScreen> Instance;
    void Show(const DialogData&, const std::vector<CharacterInfo>&) {}
};

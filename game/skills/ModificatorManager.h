// The modificators of a run.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class CharacterBehavior;

class ModificatorManager : public Component {
public:
    static inline Ref<ModificatorManager> Instance;

    static bool HasModificator(Modificators) { return false; }
    void ActivateModificators(ModificatorType, Ref<CharacterBehavior>) {}
    void ResetModificators() {}
};

// The modificators of a run.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "game/Enumerations.h"

class CharacterBehavior;

class Modificator {
public:
    Modificators Value{};
    void ActivateGlowImage() {}  // it has just done something
};

class ModificatorManager : public Component {
public:
    static inline Ref<ModificatorManager> Instance;
    std::shared_ptr<Modificator> AddedModificator;  // the last one

    static bool HasModificator(Modificators) { return false; }
    void ActivateModificators(ModificatorType, Ref<CharacterBehavior>) {}
    void ResetModificators() {}
};

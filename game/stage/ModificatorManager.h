// The modificators of a run: each changes a rule from the moment it is added until the menu comes
// back. Whoever is concerned asks for it, or has it activated.
#pragma once

#include <optional>
#include <vector>

#include "engine/Component.h"
#include "game/Enumerations.h"

class CharacterBehavior;

class ModificatorManager : public Component {
public:
    static inline Ref<ModificatorManager> Instance;
    std::optional<Modificators> AddedModificator;  // the last one, also when its run is over
    // Every run gets one of these. For the game's makers: players are never given any.
    std::vector<Modificators> drawnForEachRun;

    void ConvertEnumToModificator(Modificators modificator);  // adds it; twice counts twice
    static bool HasModificator(Modificators modificator);
    void ActivateModificators(ModificatorType type, Ref<CharacterBehavior> target);
    void ResetModificators();

    static void ActivateGlowImage(Modificators modificator);  // it has just done something

protected:
    void OnCreate() override;

private:
    void Activate(Modificators modificator, Ref<CharacterBehavior> target);
    void DrawForMakers();
    Routine Weaken(Ref<CharacterBehavior> enemy, float part);

    std::vector<Modificators> _allModificators;
};

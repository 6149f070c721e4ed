// The modificators of a run: each changes a rule from the moment it is added until the return to
// the menu. Code that follows such a rule either asks HasModificator, or calls ActivateModificators
// to apply the changes.
#pragma once

#include <optional>
#include <vector>

#include "engine/Component.h"
#include "game/Enumerations.h"

class CharacterBehavior;

class ModificatorManager : public Component {
public:
    static inline Ref<ModificatorManager> Instance;
    std::optional<Modificators> AddedModificator;  // the most recent one, even after its run
    // For developers: every run gets one of these at random. Always empty for players.
    std::vector<Modificators> drawnForEachRun;

    void ConvertEnumToModificator(Modificators modificator);  // adds it; duplicates stack
    static bool HasModificator(Modificators modificator);
    void ActivateModificators(ModificatorType type, Ref<CharacterBehavior> target);
    void ResetModificators();

    static void ActivateGlowImage(Modificators modificator);  // when it takes effect

protected:
    void OnCreate() override;

private:
    void Activate(Modificators modificator, Ref<CharacterBehavior> target);
    void AddDeveloperModificator();
    Routine Weaken(Ref<CharacterBehavior> enemy, float reduction);

    std::vector<Modificators> _allModificators;
};

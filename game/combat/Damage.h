// A single hit or effect on a character. It waits in the character's DamageControl and is updated
// in every unpaused frame until it has set Executed.
#pragma once

#include <memory>

#include "engine/Math.h"
#include "engine/Object.h"
#include "game/Enumerations.h"

class CharacterBehavior;
class SceneObject;

class Damage : public std::enable_shared_from_this<Damage> {
public:
    virtual ~Damage() = default;

    bool Executed = false;
    bool IsReduced = false;
    DamageType Type = DamageType::FIRE;  // which resistance applies

    // Checked once, on arrival. A dodged hit has no effect and isn't shown.
    virtual bool TryDodge(CharacterBehavior&) { return false; }
    // Texts appear at `textAt` when it is set, else at the target.
    virtual void Update(CharacterBehavior& target, CharacterBehavior* textAt) = 0;
    virtual void Reduce(float value) = 0;            // by this fraction
    virtual void ApplyDamageEffect(SceneObject&) {}  // shows the effect on the target
    virtual void OnRemove() {}                       // undoes lasting effects if cut short
};

namespace DamageRules {
// Reduces the amount by this fraction, rounded, but never below 1.
int ReduceAmount(int amount, float value);
void SubtractHealth(CharacterBehavior& target, int amount);
void ShowNumber(CharacterBehavior& at, int amount, Color color, float scale = 1);
void ShowWord(CharacterBehavior& at, const char* key, Color color);
// In a shared run, takes the same health from the other client's copy of the character.
void ReplicateDamage(CharacterBehavior& target, int amount, bool isTick);
bool IsPlayerSide(const CharacterBehavior* character);
}  // namespace DamageRules

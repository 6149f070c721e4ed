// One hit or effect on a character. It waits in the character's DamageControl and gets a step every
// running frame until it has set Executed.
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
    DamageType Type = DamageType::FIRE;  // which resistance holds against it

    // Asked once, as it arrives: what is dodged is neither felt nor seen.
    virtual bool IsDodged(CharacterBehavior&) { return false; }
    // Texts appear at `textAt` when it is set, else at the target.
    virtual void Update(CharacterBehavior& target, CharacterBehavior* textAt) = 0;
    virtual void Reduce(float value) = 0;            // by a part of one
    virtual void ApplyDamageEffect(SceneObject&) {}  // what is seen on the target meanwhile
    virtual void OnRemove() {}                       // undoes what lasts when the queue is cleared
};

namespace DamageRules {
// Less by the part, rounded, but never nothing.
int ReduceAmount(int amount, float value);
void LoseHealth(CharacterBehavior& target, int amount);
void ShowNumber(CharacterBehavior& at, int amount, Color color, float scale = 1);
void ShowWord(CharacterBehavior& at, const char* key, Color color);
// In a shared run the other client's copy of the character loses the same.
void Mirror(CharacterBehavior& target, int amount, bool isTick);
bool IsPlayerSide(const CharacterBehavior* character);
}  // namespace DamageRules

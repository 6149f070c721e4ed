// Base of every character that fights or can be hit: the hero, partners, enemies, bosses, crates.
// The same object also has a stat block derived from CharacterParameters, whose fields other
// classes read and change.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "engine/Value.h"

class Damage;
class NetworkView;

class CharacterBehavior : public Component {
public:
    Ref<class CharacterParameters> CharacterParameters;
    Ref<NetworkView> photonView;       // shared runs address their calls through it
    RoutineHandle SlowTimerCoroutine;  // the running slow-down, so that a new one can stop it

    bool IsMine() const;  // this client controls it; the other client only shows a copy
    virtual void Move() = 0;
    virtual void Attack() = 0;
    // Hits a player-side character. Attackers call this and queue no damage themselves. Body
    // contact respects the resistance left by the last contact; everything else ignores it.
    virtual void OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                              bool ignoreCollisionResistance);

    // Share calls a function of this character on both players' clients, SendToOthers only on the
    // other one: Share("SyncPepperMove", {isMoving}). The function has to be listed in MASTER_CALLS
    // or ANYBODY_CALLS, which also decides who may call it.
    void Share(const char* operation, const Values& values = {});
    void SendToOthers(const char* operation, const Values& values = {});

protected:
    // Called by the other player's client to show a floating text over this copy.
    void ShowText(std::string name, Vector3 scale, float red, float green, float blue, float alpha,
                  std::string text, float lifetime);
    void OnCreate() override;
};

// Base of every fighting figure: the hero, partners, enemies, bosses, crates. Beside it on the same
// object stands a stat block derived from CharacterParameters, whose fields others read and change.
#pragma once

#include "engine/Component.h"
#include "engine/Value.h"

class Damage;
class NetworkView;

class CharacterBehavior : public Component {
public:
    Ref<class CharacterParameters> CharacterParameters;
    Ref<NetworkView> photonView;       // shared runs address their calls through it
    RoutineHandle SlowTimerCoroutine;  // the running slow-down, so that a new one can stop it

    bool IsMine() const;  // this client decides about it; the other one's copy only shows
    virtual void Move() = 0;
    virtual void Attack() = 0;
    // How player-side characters are hit: whatever strikes one calls this and queues nothing
    // itself. Body contact respects the resistance after the last contact, everything else ignores
    // it.
    virtual void OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                              bool ignoreCollisionResistance);

    // Calls a described operation of this character here and on the other player's client, or only
    // there: Share("SyncPepperMove", {isMoving}). The line that opens the call tells whose it may
    // be.
    void Share(const char* operation, const Values& values = {});
    void TellOthers(const char* operation, const Values& values = {});

protected:
    // A floating text that the other player's client shows over its copy.
    void ShowText(std::string name, Vector3 scale, float red, float green, float blue, float alpha,
                  std::string text, float lifetime);
    void OnCreate() override;
};

// Damage for touching an enemy: once on entry, then repeatedly while the contact lasts. Templates
// set what differs between enemies; the damage is calculated in the first frame.
#pragma once

#include <memory>

#include "engine/Component.h"

class Damage;
class EnemyBehavior;
class PlayerBehavior;

enum class ContactStat { CurrentDamage, CollisionDamage };
enum class ContactStay { Nobody, Hero, Toucher };   // who keeps taking damage (the cart does too)
enum class ContactReset { Humans, Hero, Anybody };  // whose exit restarts the interval

class ContactDamage : public Component {
public:
    ContactStat Stat = ContactStat::CurrentDamage;
    int Least = 0;  // minimum damage, whatever the hero's resistance
    ContactStay WhileStaying = ContactStay::Hero;
    float TimeToAttackWhenStay = 1;  // seconds between hits; 0: one per physics step
    ContactReset ResetBy = ContactReset::Humans;
    bool NeedsHealth = true;      // dying enemies do no damage
    bool HurtsBot = false;        // on entry only
    bool CountsInPauses = false;  // the interval runs on while paused, but a hit due then is lost
    std::string ThreatKey;        // tells the bot partner what kind of danger this is

    int GetDamage() const { return damage; }

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void OnTriggerStay(Collider* other) override;
    void OnTriggerExit(Collider* other) override;

    virtual std::shared_ptr<Damage> CreateDamage() const;
    virtual void OnEntryHit(PlayerBehavior&) {}

    Ref<EnemyBehavior> enemy;

private:
    void Hit(PlayerBehavior* player);
    bool IsHarmless() const;

    int damage = 0;
    float timeLeft = 0, timeLeftForEscorted = 0;  // seconds until the next hit
};

// Deals frost damage instead.
class FrostContactDamage : public ContactDamage {
public:
    float FrozeDuration = 2;
    int FrozeTicks = 4;

    std::shared_ptr<Damage> CreateDamage() const override;  // also used for what the enemy throws

protected:
    void OnEntryHit(PlayerBehavior& player) override;
    void CheckContent(ContentReport& report) const override;
};

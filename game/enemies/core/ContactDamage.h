// What a touch of an enemy costs: once on the way in, and again while somebody stays. Templates set
// what differs; the damage is worked out in the first frame.
#pragma once

#include <memory>

#include "engine/Component.h"

class Damage;
class EnemyBehavior;
class PlayerBehavior;

enum class ContactStat { CurrentDamage, CollisionDamage };
enum class ContactStay { Nobody, Hero, Toucher };   // whom it goes on hurting, beside the cart
enum class ContactReset { Humans, Hero, Anybody };  // whose leaving starts the interval anew

class ContactDamage : public Component {
public:
    ContactStat Stat = ContactStat::CurrentDamage;
    int Least = 0;  // whatever the hero resists
    ContactStay WhileStaying = ContactStay::Hero;
    float TimeToAttackWhenStay = 1;  // seconds between hits; 0: one in each step of the bodies
    ContactReset ResetBy = ContactReset::Humans;
    bool NeedsHealth = true;      // the dying hurt nobody
    bool HurtsBot = false;        // on the way in
    bool CountsInPauses = false;  // a hit that falls due in a pause is lost
    std::string ThreatKey;        // by which the bot partner knows the danger

    int GetDamage() const { return damage; }

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void OnTriggerStay(Collider* other) override;
    void OnTriggerExit(Collider* other) override;

    virtual std::shared_ptr<Damage> NewDamage() const;
    virtual void OnEntryHit(PlayerBehavior&) {}

    Ref<EnemyBehavior> enemy;

private:
    void Hit(PlayerBehavior* player);
    bool IsHarmless() const;

    int damage = 0;
    float left = 0, leftForEscorted = 0;  // until the next hit
};

// Freezes instead.
class FrostContactDamage : public ContactDamage {
public:
    float FrozeDuration = 2;
    int FrozeTicks = 4;

    std::shared_ptr<Damage> NewDamage() const override;  // also for what such an enemy throws

protected:
    void OnEntryHit(PlayerBehavior& player) override;
    void CheckContent(ContentReport& report) const override;
};

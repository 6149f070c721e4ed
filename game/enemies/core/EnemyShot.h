// Base of everything that enemies shoot. Damage and speed are set when it is fired, because the
// enemy may be dead by the time it hits.
#pragma once

#include <optional>

#include "engine/Template.h"
#include "game/combat/Projectile.h"
#include "game/enemies/core/Flights.h"

// What a shot does while the stage is paused. If a solo player has pressed the pause button, Vanish
// shots wait too.
enum class InPause { Vanish, Wait, GoOn };

using Muzzles = std::vector<Ref<SceneObject>>;

// Fires a shot from each muzzle, in its direction. `height`, if given, replaces the muzzle's own.
std::vector<Projectile*> ShootFrom(const Muzzles& muzzles, const Template<Projectile>& shot,
                                   const Ref<CharacterBehavior>& owner,
                                   std::optional<float> height = {});

class EnemyShot : public Projectile {
public:
    ::InPause InPause = ::InPause::Vanish;

    // Creates the pieces that the shot bursts into. Each does as much damage as the shot itself.
    std::vector<Projectile*> BurstInto(const Template<Projectile>& piece, const Muzzles& muzzles,
                                       std::optional<float> height = {}) const;

    static float SpeedFactor();  // for all enemy shots; depends on the player's test group

protected:
    void OnFrame() override;
    virtual void Fly() = 0;  // called in each frame in which the shot may move
};

// Flies straight ahead.
class StraightShot : public EnemyShot {
public:
    float Speed = 8;  // units a second

protected:
    void OnFirstFrame() override;
    void Fly() override;
};

// Flies in a high arc and lands once: on the ground, or at the first player or wall in its way.
class LobbedShot : public EnemyShot {
public:
    float FiringAngle = 45;  // degrees, between 0 and 90
    float Gravity = 9.8f;
    std::string ExplosionEffectName;
    std::string LandingSound;
    bool FacesWay = true;
    Ref<SceneObject> BodyToTurn;      // the only part that turns; if not set, the whole shot does
    Template<class DangerSign> Sign;  // shown at the destination during the flight

    void SetDestination(Vector3 destination) { _dest = destination; }  // before its first frame
    Vector3 GetDestination() const { return _dest; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void Fly() override;
    void CheckContent(ContentReport& report) const override;
    // Called once, when the flight ends. The base shows the explosion and destroys the shot.
    virtual void Land();

private:
    void LandOnce();

    Vector3 _dest;
    AngleFlight flight;
    Ref<class Body> body;
    bool hasLanded = false;
};

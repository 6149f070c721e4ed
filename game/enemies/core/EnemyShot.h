// What enemies shoot. It has its damage and speed from the moment of the shot, so that it does not
// ask an enemy that may be dead by now.
#pragma once

#include <optional>

#include "engine/Template.h"
#include "game/combat/Projectile.h"
#include "game/enemies/core/Flights.h"

// Vanishing shots wait all the same while somebody who plays alone has pressed the pause button.
enum class InPause { Vanish, Wait, GoOn };

using Muzzles = std::vector<Ref<SceneObject>>;

// A shot from each muzzle, at its place and turn, or at that height when one is told.
std::vector<Projectile*> ShootFrom(const Muzzles& muzzles, const Template<Projectile>& shot,
                                   const Ref<CharacterBehavior>& owner,
                                   std::optional<float> height = {});

class EnemyShot : public Projectile {
public:
    ::InPause InPause = ::InPause::Vanish;

    // The pieces that it becomes. They hurt as much as the shot.
    std::vector<Projectile*> BurstInto(const Template<Projectile>& piece, const Muzzles& muzzles,
                                       std::optional<float> height = {}) const;

    static float SpeedFactor();  // of all enemies' shots, by the player's test group

protected:
    void OnFrame() override;
    virtual void Fly() = 0;  // in each frame in which it may
};

// Flies where it looks.
class StraightShot : public EnemyShot {
public:
    float Speed = 8;  // units a second

protected:
    void OnFirstFrame() override;
    void Fly() override;
};

// Flies in a high arc and does something where it comes down, once. So it does at a player or a
// wall on its way.
class LobbedShot : public EnemyShot {
public:
    float FiringAngle = 45;  // degrees, between 0 and 90
    float Gravity = 9.8f;
    std::string ExplosionEffectName;
    std::string LandingSound;
    bool FacesWay = true;
    Ref<SceneObject> BodyToTurn;      // which does that alone; else the whole shot
    Template<class DangerSign> Sign;  // on the ground, while the shot flies

    void SetDestination(Vector3 destination) { _dest = destination; }  // before its first frame
    Vector3 GetDestination() const { return _dest; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void Fly() override;
    void CheckContent(ContentReport& report) const override;
    // On the ground, or at the end of its time. The base shows the explosion and ends the shot.
    virtual void Land();

private:
    void LandOnce();

    Vector3 _dest;
    AngleFlight flight;
    Ref<class Body> body;
    bool hasLanded = false;
};

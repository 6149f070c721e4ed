// No scene of the game uses these: more kinds of enemy shots, thrown objects and markers.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"
#include "engine/animation/Curve.h"
#include "game/enemies/core/Flights.h"

// A beam that grows as it flies, even while the stage is paused.
class StretchingBullet : public Component {
public:
    float MovementSpeed = 4;
    float StretchingSpeed = 0.1f;  // per frame
    float StretchScale = 4;

protected:
    void OnFrame() override;
};

// Visual only: these two do no damage.
class HelicopterBullet : public Component {
public:
    float Speeed = 10;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
};

class EnemyBulletTwo : public Component {  // flies to its left
public:
    float Speed = 10;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    Vector3 _direction;
};

// Child of a strike: falls onto it, sets it off and removes it.
class DropingBomb : public Component {
public:
    bool CanDealDamage = true;  // to players it falls on

protected:
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
};

// A circle on the ground that follows the given enemy.
class RedCircle : public Component {
public:
    static inline Ref<RedCircle> Instance;
    void SetEnemyTransform(SceneObject* enemy);

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<SceneObject> _enemyTransformPosition;
};

// Flies in an arc under the world's gravity.
class WormParabolBullet : public Component {
public:
    float Gravity = -20;  // the world's, so the same for everything that falls
    float Height = 5;

    void SetDestination(Vector3 destination) { _destination = destination; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    Vector3 _destination;
    ApexFlight flight;
};

// Flies along a curve to its target, and leaves a puddle there.
class PoisonProjectile : public Component {
public:
    Template<> PoisonPuddle;
    Vector3 sourcePos, target;
    Curve HeightCurve;    // over the flight, 0 to 1
    float height = 0.3f;  // multiplies the curve, per unit of distance
    float speed = 8;      // along the ground, units a second

protected:
    void OnFirstFrame() override;

private:
    Routine Fly();
};

// Turns to where the player taps.
class PoisonShot : public Component {
protected:
    void OnFrame() override;
};

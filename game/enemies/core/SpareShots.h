// No scene of the game uses these: more ways for enemies to shoot, throw and mark.
#pragma once

#include "engine/Math.h"
#include "engine/Template.h"
#include "engine/animation/Curve.h"
#include "game/enemies/core/Flights.h"

// A beam that grows while it flies, also in pauses.
class StretchingBullet : public Component {
public:
    float MovementSpeed = 4;
    float StretchingSpeed = 0.1f;  // a frame
    float StretchScale = 4;

protected:
    void OnFrame() override;
};

// For show: these two hurt nobody.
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

// Falls onto the strike that it hangs over, and ends it.
class DropingBomb : public Component {
public:
    bool CanDealDamage = true;  // to whom it falls on

protected:
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
};

// A circle under an enemy, whichever it is told to follow.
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

// Goes up and down again by the world's gravity.
class WormParabolBullet : public Component {
public:
    float Gravity = -20;  // the world's, so the same for all who fall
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
    Curve HeightCurve;    // over the way, 0 to 1
    float height = 0.3f;  // of that curve, for each unit of the way
    float speed = 8;      // over the ground, units a second

protected:
    void OnFirstFrame() override;

private:
    Routine Fly();
};

// Turns to where somebody taps.
class PoisonShot : public Component {
protected:
    void OnFrame() override;
};

// Leaves its tube straight ahead, homes in on a player's body for a while, and finally dives at
// their feet.
#pragma once

#include "engine/SceneObject.h"
#include "game/enemies/core/EnemyShot.h"

class HomingRocket : public EnemyShot {
public:
    void SetTarget(Ref<SceneObject> target, Vector3 offset = {});
    float Speed() const { return RocketSpeed; }
    void Explode() { ExplodeAt(object->Position().y); }  // at its current height

protected:
    void OnFirstFrame() override;
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;
    virtual void ExplodeAt(float height);

private:
    float Smoothness = 3;  // how fast it turns
    float RocketSpeed = 6;
    float TimeToFollow = 0.5f, TimeToDestroy = 3;  // seconds until it homes, and until it dives

    Ref<SceneObject> _target;
    Vector3 _offset, _rocketDir;
    float _age = 0;
};

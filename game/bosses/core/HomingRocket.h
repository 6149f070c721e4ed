// Leaves its tube straight ahead, then steers for a while to somebody's body, and at last dives at
// the feet.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class HomingRocket : public EnemyShot {
public:
    void SetTarget(Ref<SceneObject> target, Vector3 offset = {});
    float Speed() const { return RocketSpeed; }
    void Explode() { ExplodeAt(object->Position().y); }  // where it is

protected:
    void OnFirstFrame() override;
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;
    virtual void ExplodeAt(float height);

private:
    float Smoothness = 3;  // how fast it turns, a second
    float RocketSpeed = 6;
    float TimeToFollow = 0.5f, TimeToDestroy = 3;  // seconds until it steers, and dives

    Ref<SceneObject> _target;
    Vector3 _offset, _rocketDir;
    float _age = 0;
};

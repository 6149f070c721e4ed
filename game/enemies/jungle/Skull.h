// Dozer: pushes along rows and columns towards the hero, and turns at corners.
#pragma once

#include "game/enemies/core/MatrixMovingEnemies.h"
#include "game/services/SoundLoop.h"

class ParticleEffect;

class Skull : public MatrixMovingEnemies {
public:
    float FasterTime = 0.5f, SlowerTime = 1;  // until it looks for its way again, in seconds
    Ref<SceneObject> Wheels;
    float WheelsRotateSpeed = 300;      // degrees a second
    float TimeToBump = 1.6f;            // between two claps of its shovel, in seconds
    float TimeIfStuckSomewhere = 0.6f;  // the longest step aside
    Ref<ParticleEffect> _particle;      // of its chimney

    void SetTarget(SceneObject* target);
    void SetRotationSpeed(float speed) { _rotationSpeed = speed; }  // degrees a second

    void Move() override;
    void Clap();  // the clip's

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Plan();
    void Feel();
    Routine PlaySmokeParticle();

    Ref<SceneObject> _target;
    float _rotationSpeed = 360;
    Vector3 _destination, _prevDestination;  // of the way now, and as last compared
    bool _readyToTest = false;
    float _timer = 0;  // until the next plan
    float _resetTimeToBump = 0;
    float heading = 0;           // the last one along a row or column, in degrees
    float _stuckTimer = 0;       // since it touches something
    bool _stuckInCubes = false;  // steps aside
    Vector3 _newPos;             // to there
    float timeAside = 0;
    SoundLoop engine;
};

// Leaves two more where it falls.
class SkullSplitter : public Skull {
public:
    Template<> SkullToInstantiate;

    void DoOnDeath() override;
};

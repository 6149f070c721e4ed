// Dozer: pushes along rows and columns towards the hero, and turns at corners.
#pragma once

#include "game/enemies/core/ChasingEnemy.h"

class ParticleEffect;

class Skull : public ChasingEnemy {
public:
    Ref<SceneObject> Wheels;
    float WheelsRotateSpeed = 300;  // degrees a second
    float TimeToBump = 1.6f;        // between two claps of its shovel, in seconds
    Ref<ParticleEffect> _particle;  // of its chimney

    void SetTarget(SceneObject* target) override;
    void Clap();  // the clip's

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine PlaySmokeParticle();

    float _resetTimeToBump = 0;
};

// Leaves two more where it falls.
class SkullSplitter : public Skull {
public:
    Template<> SkullToInstantiate;

    void DoOnDeath() override;

protected:
    bool LeavesOthers() const override { return true; }
};

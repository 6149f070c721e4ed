// Dozer: drives along rows and columns towards the hero, and turns at corners.
#pragma once

#include "engine/Template.h"
#include "game/enemies/core/ChasingEnemy.h"

class ParticleEffect;

class Skull : public ChasingEnemy {
public:
    Ref<SceneObject> Wheels;
    float WheelsRotateSpeed = 300;  // degrees a second
    float TimeToBump = 1.6f;        // seconds between two claps of its shovel
    Ref<ParticleEffect> _particle;  // smoke from its chimney

    void SetTarget(SceneObject* target) override;
    void Clap();  // called by the animation

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine PlaySmokeParticle();

    float _resetTimeToBump = 0;
};

// Splits into two enemies when it dies.
class SkullSplitter : public Skull {
public:
    Template<> SkullToInstantiate;

    void DoOnDeath() override;

protected:
    bool SpawnsOnDeath() const override { return true; }
};

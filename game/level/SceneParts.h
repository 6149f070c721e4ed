// Small things that objects of levels and effects do by themselves.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Template.h"

class Body;
class ParticleEffect;

class InstantiateDropsOnWater : public Component {
protected:
    void OnFirstFrame() override;

private:
    Template<ParticleEffect> rainDripsPrefab;
};

// Something that bursts: its pieces fly apart, and all of them a little in one direction. It
// reaches as far as it is wide.
class ShatterSphere : public Component {
protected:
    void OnFirstFrame() override;

private:
    std::vector<Ref<Body>> rigidBodies;
    float explosionForce = 0, moveForce = 0;
    Vector3 startDirection;
};

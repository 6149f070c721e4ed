// Small behaviours for objects in levels and effects.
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

// Bursts: its pieces fly apart, and all of them drift a little in one direction. The radius of the
// blast is the object's scale.
class ShatterSphere : public Component {
protected:
    void OnFirstFrame() override;

private:
    std::vector<Ref<Body>> rigidBodies;
    float explosionForce = 0, moveForce = 0;
    Vector3 startDirection;
};

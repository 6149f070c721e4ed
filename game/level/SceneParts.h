// Small things that objects of levels and effects do by themselves.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Template.h"

class Animator;
class Body;
class ParticleEffect;
class WayObstacle;

class UnparentObject : public Component {  // stays where it is when its parent goes on
protected:
    void OnFirstFrame() override;
};

class DestroyChecker : public Component {  // for the game's makers
protected:
    void OnDestroy() override;
};

class DestroyScript : public Component {  // for clips and buttons
public:
    void DestroyObject();
};

class InstantiateDropsOnWater : public Component {
protected:
    void OnFirstFrame() override;

private:
    Template<ParticleEffect> rainDripsPrefab;
};

class Ramp : public Component {  // can be walked on when the level is cleared
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<Animator> _anim;
    Ref<WayObstacle> _navMeshObstacle;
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

class ObstacleDetect : public Component {  // tells the hero that a wall is near
protected:
    void OnTriggerEnter(Collider* other) override;
    void OnTriggerStay(Collider* other) override { OnTriggerEnter(other); }
    void OnTriggerExit(Collider* other) override;
    void OnDisable() override;
};

class Laser : public Component {  // its lights face the camera
public:
    void Deactivate();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    Ref<SceneObject> beamHighlight, ballHighlight, laserImpact, cameraTransform;
};

class Droper : public Component {  // glides to where something will come down
public:
    void SetDestination(Vector3 destination);

protected:
    void OnFirstFrame() override;

private:
    Routine Glide();

    float MovementSpeed = 5;  // units a second
    Ref<ParticleEffect> _RadiusLinesEffect;
    Vector3 _dest;
};

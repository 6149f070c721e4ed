// No scene of the game uses these: small behaviours for objects in levels and effects.
#pragma once

#include <map>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Template.h"

class Animator;
class Camera;
class Drawable;
class ParticleEffect;
class NavObstacle;

class UnparentObject : public Component {  // detaches from its parent
protected:
    void OnFirstFrame() override;
};

class DestroyChecker : public Component {  // for developers
protected:
    void OnDestroy() override;
};

class DestroyScript : public Component {  // for animation events and buttons
public:
    void DestroyObject();
};

class Ramp : public Component {  // becomes walkable once the level is cleared
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<Animator> _anim;
    Ref<NavObstacle> _navMeshObstacle;
};

class ObstacleDetect : public Component {  // tells the hero that a wall is near
protected:
    void OnTriggerEnter(Collider* other) override;
    void OnTriggerStay(Collider* other) override { OnTriggerEnter(other); }
    void OnTriggerExit(Collider* other) override;
    void OnDisable() override;
};

class Laser : public Component {  // its highlights face the camera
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

class Droper : public Component {  // glides to where something will land
public:
    void SetDestination(Vector3 destination);

protected:
    void OnFirstFrame() override;

private:
    Routine Glide();

    float MovementSpeed = 5;  // units per second
    Ref<ParticleEffect> _RadiusLinesEffect;
    Vector3 _dest;
};

class FollowOwner : public Component {  // without rotating with it
public:
    void SetOwner(Ref<SceneObject> owner) { _owner = owner; }

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    Ref<SceneObject> _owner;
    Ref<Drawable> _material;  // drawn behind everything else that is transparent
};

class FaceCamera : public Component {  // about the vertical axis only
protected:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    Ref<Camera> cam;
};

class RotateObjectAnyAxis : public Component {  // unlike Spinning, ignores pauses of the stage
protected:
    void OnFrame() override;

private:
    float x = 0, y = 0, z = 0, speed = 1;
};

class RotateFlare : public Component {
protected:
    void OnFrame() override;

private:
    float Speed = 90;  // degrees per second
};

class Shake : public Component {  // from side to side, forever
protected:
    void OnEnable() override;

private:
    Routine Swing();

    float Intencity = 10;
    float Speed = 2;  // swings per second
};

// Keeps the colour of raindrops, even if something else tints their effect.
class RainDripMaterial : public Component {
protected:
    void OnFrame() override;

private:
    Ref<ParticleEffect> _particleSystem;
    Color _mat;
};

class OpenLevelGate : public Component {  // a plain gate; opens once
protected:
    void OnFrame() override;
};

class PortalWanishing : public Component {
    void OnTriggerEnter(Collider* other) override;
};

// Tells the backend how hard a chapter played for the first time should be.
class DynamicDifficultySet : public Component {
protected:
    void OnFrame() override;

private:
    int _value = 0;
    bool _isRequestSent = false;
};

// A portal in a level that pulls in the player who steps on it.
class BadPortal : public Component {
protected:
    void OnTriggerEnter(Collider* other) override;

private:
    Routine Swallow();
};

struct SceneObjects {
    std::string Tag;
    Template<> Prefab;
};

struct EnvironmentGroup {
    std::string Name;
    std::vector<SceneObjects> ObjectConfigurationGroup;
};

class LevelMaker : public Component {  // furnishings for levels, by the name of the group
public:
    static inline Ref<LevelMaker> Instance;
    const std::vector<EnvironmentGroup>& EnvironmentGroups() const { return _environmentGroups; }

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    std::vector<EnvironmentGroup> _environmentGroups;
    std::map<std::string, std::vector<SceneObjects>> _objectsToInstantiate;
};

class LevelObject : public Component {  // marks an object for furnishing levels
public:
    std::string CustomTag;
};

class FixFloor : public Component {  // links two pieces of floor that belong together
public:
    Ref<SceneObject> GO1, GO2;
};

// The wreck of the hero's plane. Its parts fly off in all directions, and scroll away with the
// land.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class Body;

class QuarnPlaneDestructed : public Component {
public:
    void Destruction();
    void ResetPosition();  // puts the parts back where they were in the first frame

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    using Parts = std::vector<Ref<Body>>;
    struct Pose {
        Ref<Body> part;
        Vector3 position;
        Quaternion rotation;
    };
    // Throws the parts in that direction and up, and a little to either side.
    void Throw(const Parts& parts, Vector3 direction) const;

    Parts _leftTopBarrelRigidBodies, _leftBottonBarrelRigidBodies;
    Parts _rightTopBarrelRigidBodies, _rightBottonBarrelRigidBodies;
    Parts _frontStuffRigidBodies, _backStuffRigidBodies;
    // Minimum and maximum; each part gets its own random values.
    Vector2 _minMaxXForce, _minMaxYForce, _minMaxZForce, _minMaxTorque;
    Ref<SceneObject> _effectHolder;  // where it explodes
    std::vector<Pose> poses;
};

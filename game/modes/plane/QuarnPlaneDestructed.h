// The wreck of the hero's plane: its parts fly off to their sides, and stay behind with the land.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class Body;

class QuarnPlaneDestructed : public Component {
public:
    void Destruction();
    void ResetPosition();  // whole again, as it was at its first frame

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
    // Along that way and up, and a little to either side of it.
    void Throw(const Parts& parts, Vector3 way) const;

    Parts _leftTopBarrelRigidBodies, _leftBottonBarrelRigidBodies;
    Parts _rightTopBarrelRigidBodies, _rightBottonBarrelRigidBodies;
    Parts _frontStuffRigidBodies, _backStuffRigidBodies;
    // The least and the most, each drawn by itself.
    Vector2 _minMaxXForce, _minMaxYForce, _minMaxZForce, _minMaxTorque;
    Ref<SceneObject> _effectHolder;  // where it explodes
    std::vector<Pose> poses;
};

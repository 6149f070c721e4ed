// Small movement helpers for objects without an agent.
#pragma once

#include "engine/SceneObject.h"

// The 3D direction with its height removed: shorter than 1 when the goal is higher or lower.
inline Vector3 FlatDirection(Vector3 from, Vector3 to) {
    return (to - from).Normalized().Flat();
}

inline void TurnTowards(SceneObject& object, Vector3 direction, float maxDegrees) {
    if (direction != Vector3{})
        object.SetRotation(
            RotateTowards(object.Rotation(), Quaternion::Look(direction), maxDegrees));
}

// Tilts a part of a model forward, towards the given angle.
inline void LeanTowards(SceneObject& part, float degrees, float maxDegrees) {
    part.SetLocalRotation(
        RotateTowards(part.LocalRotation(), Quaternion::Euler(degrees, 0, 0), maxDegrees));
}

inline void StepTowards(SceneObject& object, Vector3 position, float maxDistance) {
    object.SetPosition(MoveTowards(object.Position(), position, maxDistance));
}

inline bool IsAt(const SceneObject& object, Vector3 position, float tolerance = 0.1f) {
    return Distance(object.Position(), position) < tolerance;
}

inline bool Faces(const SceneObject& object, Vector3 direction, float tolerance = 0.1f) {
    return Angle(object.Forward(), direction) <= tolerance;
}

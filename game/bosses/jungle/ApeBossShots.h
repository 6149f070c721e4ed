// What General Vizu lets fly at his enemies, and what he brings out of the ground.
#pragma once

#include "game/bosses/core/HomingRocket.h"

// Tells him when it is gone.
class ApeRocket : public HomingRocket {
public:
    void OnBlocked() override;

protected:
    void ExplodeAt(float height) override;

private:
    void CountOff() const;
};

// A rock that breaks out of the ground, hurts whom it touches, and sinks again.
class ApeMountainSC : public Component {
public:
    void SetDamage(int damage, Ref<CharacterBehavior> ape);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    Ref<SceneObject> Child;  // what is seen; its template has it below the ground
    float UpSpeed = 7, DownMovementSpeed = 1.5f;
    float TimeToGoDown = 0.7f;  // seconds
    float RotationAngle = 12;   // of its random tilt

    int _damage = 0;
    Ref<CharacterBehavior> _ape;
};

// Turns his beam about itself, also in pauses.
class LaserBeamVizuRotation : public Component {
protected:
    void OnFrame() override;

private:
    float _rotationSpeed = 400;  // degrees a second
};

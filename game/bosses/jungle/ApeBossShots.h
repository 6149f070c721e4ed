// General Vizu's rockets, and the rocks that he brings out of the ground.
#pragma once

#include "game/bosses/core/HomingRocket.h"

// Tells General Vizu when it is gone.
class ApeRocket : public HomingRocket {
public:
    void OnBlocked() override;

protected:
    void ExplodeAt(float height) override;

private:
    void ReportGone() const;
};

// A rock that breaks out of the ground, hurts players it touches, and sinks again.
class ApeMountainSC : public Component {
public:
    void SetDamage(int damage, Ref<CharacterBehavior> ape);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    Ref<SceneObject> Child;  // the visible part; starts below the ground
    float UpSpeed = 7, DownMovementSpeed = 1.5f;
    float TimeToGoDown = 0.7f;  // seconds until it sinks
    float RotationAngle = 12;   // largest random tilt, in degrees

    int _damage = 0;
    Ref<CharacterBehavior> _ape;
};

// Spins his beam about its own axis, even in pauses.
class LaserBeamVizuRotation : public Component {
protected:
    void OnFrame() override;

private:
    float _rotationSpeed = 400;  // degrees a second
};

// Parts of scenes that rotate by themselves. Angles are in degrees, about the object's own axes.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class Body;

void TurnBy(SceneObject& object, Vector3 angles);

class LookUp : public Component {  // never rotates, whatever its parent does
protected:
    void OnLateFrame() override;
};

class RotateObject : public Component {
protected:
    void OnFrame() override;

private:
    float RotateSpeed = 90;  // per second
};

class RotateDestoyedPices : public Component {  // only while the piece is in the air
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    float Speed = 360;  // per second, about all three axes
    Ref<Body> _rb;
};

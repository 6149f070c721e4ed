// Parts of scenes that turn by themselves. Angles are degrees, about their own
// axes.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class Body;

void TurnBy(SceneObject& object, Vector3 angles);

class LookUp : public Component {  // keeps its heading, whatever its parent does
protected:
    void OnLateFrame() override;
};

class RotateObject : public Component {
protected:
    void OnFrame() override;

private:
    float RotateSpeed = 90;  // a second
};

class RotateDestoyedPices : public Component {  // only while the piece flies
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    float Speed = 360;  // a second, about all three axes
    Ref<Body> _rb;
};

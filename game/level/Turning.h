// Parts of scenes that turn, rock or follow by themselves. Angles are degrees, about their own
// axes.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class Body;
class Camera;
class Drawn;

class FollowOwner : public Component {  // without turning with it
public:
    void SetOwner(Ref<SceneObject> owner) { _owner = owner; }

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    Ref<SceneObject> _owner;
    Ref<Drawn> _material;  // lies below everything else that is see-through
};

class FaceCamera : public Component {  // about the upright axis only
protected:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    Ref<Camera> cam;
};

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

class RotateObjectAnyAxis : public Component {
protected:
    void OnFrame() override;

private:
    float x = 0, y = 0, z = 0, speed = 1;
};

class RotateFlare : public Component {
protected:
    void OnFrame() override;

private:
    float Speed = 90;  // a second
};

class RotateDestoyedPices : public Component {  // only while the piece flies
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    float Speed = 360;  // a second, about all three axes
    Ref<Body> _rb;
};

class Shake : public Component {  // to one side and back, for ever
protected:
    void OnEnable() override;

private:
    Routine Swing();

    float Intencity = 10;
    float Speed = 2;  // swings a second
};

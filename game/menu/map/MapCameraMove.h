// The planet map's camera: follows the finger along the planets, or the ship while it flies. The
// colour of space changes on the way.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Drawable;
struct DragGesture;

class MapCameraMove : public Component {
public:
    enum class NextColor { Red = 0, Green = 1, Blue = 2 };

    Ref<SceneObject> _targetToFollow;  // the ship
    Ref<Drawable> _spaceBackgroundMesh;

    void OnDrag(const DragGesture& drag);
    void SetBackGroundColor();  // one step

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    bool IsMovedByHand() const;
    void FollowFinger();
    void MoveTo(float z);
    float ClampToMap(float z) const;

    float _maxSpeed = 60;            // points per frame
    float _offsetLerpFactor = 0.6f;  // units per second for each of these points
    float _slowSpeed = 4;            // how quickly it comes to rest, fraction per second
    float _offsetFromTarget = 5;
    Vector2 _backgroundColorOffset{20, 90};  // minimum and maximum of each channel, out of 255
    float _colorChangeOffset = 0.02f;

    float _prevDeltaY = 0;
    bool _smoothMovement = false;
    Vector3 _smoothVectorPos;
    float _currentOffsetLerpFactor = 0;  // shrinks while dragging past an end
    bool _reachBorder = false;
    float _maxCameraMoveForward = 0;
    float _prevZ = 0;  // where the colour last changed
    NextColor _currentColor = NextColor::Red;
    bool _subColor = false;  // the channel is decreasing
};

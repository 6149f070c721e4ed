// The start of a fight: the camera flies from the gate to its position behind the hero, "Fight"
// flashes, and the enemies are let loose.
#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Math.h"

class CameraFollow;
class Joystick;

class CinematicCameraControl : public Component {
public:
    static inline bool IsCinematicFinished = false;
    static inline Event<> OnCinematicFinished;

protected:
    void OnCreate() override { IsCinematicFinished = false; }
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine SetCameraPosition();
    Routine DelayCameraMove();
    Routine StartLevel();

    float _startPositionZ = 6;
    float _startPositionZOffset = 14;  // how far behind the hero the camera ends
    float _speed = 16;                 // units a second
    float _speedIncreaseStep = 0.35f;  // per frame
    Vector3 _targetPosition;
    Ref<CameraFollow> _cameraFollow;
    Ref<SceneObject> _mainCamera;
    Ref<Joystick> _joystick;
    float _currentSpeed = 0;
    bool _startCameraMove = false, _levelStarted = false;
};

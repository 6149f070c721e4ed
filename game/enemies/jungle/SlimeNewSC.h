// Rush: races in straight lines, and rams the spot where it saw a player.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class SlimeNewSC : public MatrixMovingEnemies {
public:
    Ref<SceneObject> RoverBody;           // dips forward while it drives
    Ref<SceneObject> Wheels;              // of the back axle
    float WheelsSpeed = 1080;             // degrees a second, like RotateRoverBodyXAxisSpeed
    float RotateRoverBodyXAxisAngle = 6;  // degrees
    float RotateRoverBodyXAxisSpeed = 60;
    bool Stop = false;            // while true, every drive ends immediately
    bool TriggersInside = false;  // lets RushCheckForWaterAction succeed

    void WindUp(Vector3 goal);  // also turns to the goal; call in each tick before it rams
    void Drive(Vector3 goal);
    void Rest();
    void SetRotationSpeed(float speed) { _rotationSpeed = speed; }
    Vector3 GetStartPos() const { return _startPos; }

    void Move() override;
    void RevUp();  // called by the animation
    void SyncRushTilt(bool isDriving, Vector3 lookDirection);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Vector3 _destinationPosition, _lookDirection, _startPos;
    float _rotationSpeed = 540;  // degrees a second
    bool _startRotate = false;
};

// Slime: drives a few tiles at a time, and rams the spot where it saw a player nearby.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/multiplayer/Observed.h"

class Slime : public MatrixMovingEnemies, public Observed {
public:
    Ref<SceneObject> RoverBody;            // dips forward while it drives
    float RotateRoverBodyXAxisAngle = 12;  // degrees
    float RotateRoverBodyXAxisSpeed = 90;  // degrees a second
    std::string RamSound = "Slime_Ram";
    bool ArrivedAtDestination = false;
    bool IsStuck = false;  // hasn't moved for a while; cleared by the task that frees it

    void WindUp(Vector3 targetPosition);  // call in each tick before it rams
    void PlayRamSound();                  // called as the ramming animation begins
    void Drive(Vector3 destination);
    void Rest();
    static Vector3 GetStartPosiition();

    void StopMove() override;
    void SetDestination(Vector3 destination) override;
    void WriteState(Values& state) const override;
    void ReadState(const Values& state) override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void CheckIfStuck();

    bool _startRotate = false;
    float _previousFrameDistance = 0;
    Vector3 _previousPosition;
    float _timer = 0;  // seconds since it last moved
};

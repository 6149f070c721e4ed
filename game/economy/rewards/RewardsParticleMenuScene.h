// One piece flying from a run's rewards to the menu's top bar.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "game/Enumerations.h"

class RewardsParticleMenuScene : public Component {
public:
    // Both positions are relative to the parent.
    void SetParameters(Vector3 firstPos, Vector3 finalPos, RewardEnum reward);

protected:
    void OnFrame() override;

private:
    void Burst();
    void Arrive();

    float FirstPosMoveSpeed = 12;    // times the remaining distance, per second
    float FinalPosMoveSpeed = 2600;  // points a second
    float DelayForFinalPos = 0.1f;   // seconds between the burst and the flight

    Vector3 _firstPos, _finalPos;
    bool _moveToFirstPos = true;
    RewardEnum _reward{};
};

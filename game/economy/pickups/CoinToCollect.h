// A coin that lies in the level: it springs up, bounces once and flies to the hero when the room is
// clear.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class CoinSpawnPlace;

class CoinToCollect : public Component {
public:
    // Set by whoever makes it.
    int _layer = 0;                       // of the enemy that left it
    Ref<CoinSpawnPlace> _coinSpawnPlace;  // none for a merged coin
    Vector3 _destination, _destinationForSecondJump;
    float _height = 1;         // of its first jump
    bool _mergedCoin = false;  // made of others: it lies still from the beginning

    void SetMovingPos(Vector3 pos);  // where it meets the coins of another drop
    void Gather();                   // to the hero, as soon as it lies still
    void StartMoving();              // to the hero; the clip "Move" calls it

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Jump(Vector3 destination, float height);
    void Fly();
    void MoveToMeeting();
    bool CanGather() const;
    Routine DelayForAnim();
    Routine DelayForMove();
    void Vanish();

    float _gravity = 25;
    float _heightForSecondJumpMin = 0.3f, _heightForSecondJumpMax = 0.6f;
    float _rotatespeed = 120;  // degrees a second
    float _moveSpeed = 16;     // units a second
    float _delayForAnimation = 0.1f, _delayForAnimationForBoss = 0.4f, _delayForMove = 0.05f;

    enum class State { FirstJump, SecondJump, Resting } _state = State::FirstJump;
    Vector3 _velocity, _movePos;
    bool _isMovingToAveragePos = false;
    bool _doAnimOnce = false;  // its gathering has begun
    bool _move = false;        // it flies to the hero
};

// A coin dropped in the level: it pops up, bounces once, and flies to the hero when the room is
// clear.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class CoinSpawnPlace;

class CoinToCollect : public Component {
public:
    // Set by the spawner.
    int _layer = 0;                       // of the enemy that dropped it
    Ref<CoinSpawnPlace> _coinSpawnPlace;  // null for a merged coin
    Vector3 _destination, _destinationForSecondJump;
    float _height = 1;         // of its first jump
    bool _mergedCoin = false;  // merged from others: it rests from the start

    void SetMovingPos(Vector3 pos);  // moves it there to meet another drop's coins
    void Gather();                   // sends it to the hero once it has come to rest
    void StartMoving();              // starts its flight to the hero; called by the clip "Move"

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Jump(Vector3 destination, float height);
    void Fly();
    void MoveToMergePoint();
    bool CanGather() const;
    Routine DelayForAnim();
    Routine DelayForMove();
    void Vanish();

    float _gravity = 25;
    float _heightForSecondJumpMin = 0.3f, _heightForSecondJumpMax = 0.6f;
    float _rotatespeed = 120;  // degrees per second
    float _moveSpeed = 16;     // units per second
    float _delayForAnimation = 0.1f, _delayForAnimationForBoss = 0.4f, _delayForMove = 0.05f;

    enum class State { FirstJump, SecondJump, Resting } _state = State::FirstJump;
    Vector3 _velocity, _movePos;
    bool _isMovingToAveragePos = false;
    bool _doAnimOnce = false;  // Gather has been called
    bool _move = false;        // flying to the hero
};

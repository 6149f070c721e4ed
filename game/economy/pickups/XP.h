// A piece of a reward that stays in the level until the room is clear, and then flies to a player.
// Visuals only: the reward has already been credited. The component is on a child object; the
// parent is the whole piece.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

class XP : public Component {
public:
    // Spawns `count` pieces around a position.
    static void Scatter(const Template<>& piece, int count, Vector3 place);

    bool IsAtPosition = false;  // has arrived where it was sent

    void StartCoinMove(Vector3 position);  // sends it to join other pieces until the room is clear
    void ManualCoinGather();               // sends it to the player at once
    bool IsGathering() const { return _startMoveFlag; }
    void EnableTrail();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void FindTarget();
    void TargetNextPlayer();
    Routine Coroutine_StartCoinMove();

    float RotationSpeed = 4;                      // degrees per frame
    float _GoUpSpeed = 4, _GoToPlayerSpeed = 18;  // units per second
    Ref<SceneObject> _trail;

    Ref<SceneObject> _target;
    Vector3 _targetPosition;
    bool _startMove = false;      // has been sent somewhere
    bool _startMoveFlag = false;  // flying to the player
};

// A piece of a reward that lies in the level until the room is clear, and then flies to a player.
// It is only to be seen: whoever made it has paid already. It sits on a child; its parent is the
// whole piece.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

class XP : public Component {
public:
    // Some of them around a place.
    static void Scatter(const Template<>& piece, int count, Vector3 place);

    bool IsAtPosition = false;  // has arrived where it was sent

    void StartCoinMove(Vector3 position);  // to lie with others, until the room is clear
    void ManualCoinGather();               // to the player at once
    bool IsGathering() const { return _startMoveFlag; }
    void EnableTrail();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void FindTarget();
    void TakeNextPlayer();
    Routine Coroutine_StartCoinMove();

    float RotationSpeed = 4;                      // degrees a frame
    float _GoUpSpeed = 4, _GoToPlayerSpeed = 18;  // units a second
    Ref<SceneObject> _trail;

    Ref<SceneObject> _target;
    Vector3 _targetPosition;
    bool _startMove = false;      // was sent somewhere
    bool _startMoveFlag = false;  // flies to the player
};

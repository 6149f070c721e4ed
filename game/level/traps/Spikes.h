// Spikes, and anything else that hurts for as long as the hero stands in it. Their colliders are on
// the layer "Spikes": the trap tells the hero about each one that he enters, and he notices by
// himself which ones he leaves.
#pragma once

#include "engine/Math.h"
#include "game/Enumerations.h"
#include "game/level/traps/Trap.h"

class Spike : public Trap {  // always out
protected:
    void OnTriggerEnter(Collider* other) override;
};

// Rises and sinks at regular intervals, together with its collider. Before each rise except the
// first, only the tips show for a while.
class SpikeMoving : public Spike {
public:
    float TimeToStayDown = 1.4f, TimeToStayUp = 1.2f, TimeToShowSpikes = 0.6f;  // seconds
    float SpikeUpSpeed = 8, SpikeDownSpeed = 4;  // units per second; the tips use the latter
    Ref<SceneObject> Spikes;
    Vector3 SpikesUpPosition, SpikesShownPosition{0, -0.42f, 0}, SpikesDownPos{0, -0.8f, 0};
    ::SpikesDirection SpikeDirection = SpikesDirection::GoUp;  // what they do first

    bool IsUp() const { return _up; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Sink();
    void Rise();
    void PlayMoveSound();  // on each change of direction
    bool MoveSpikes(Vector3 goal, float speed, float nearEnough = 0.1f);

    float _startTime = 0;  // seconds until it starts to move
    bool _up = false;      // rising, or fully out
    bool _moveUp = true;   // the tips are out
    float warningLeft = 0, restLeft = 0;
    bool isAvoided = false;  // by the bot partner
};

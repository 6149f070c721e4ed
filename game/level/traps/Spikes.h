// Spikes, and whatever else hurts for as long as the hero stands in it. Their volumes lie on the
// layer "Spikes": the trap tells the hero of each volume that he enters, and he himself notices
// which ones he leaves.
#pragma once

#include "engine/Math.h"
#include "game/Enumerations.h"
#include "game/level/traps/Trap.h"

class Spike : public Trap {  // always out
protected:
    void OnTriggerEnter(Collider* other) override;
};

// Comes and goes on a beat. Its volume moves with the spikes. Only the tips show for a while before
// they rise, but for the first time.
class SpikeMoving : public Spike {
public:
    float TimeToStayDown = 1.4f, TimeToStayUp = 1.2f, TimeToShowSpikes = 0.6f;  // seconds
    float SpikeUpSpeed = 8, SpikeDownSpeed = 4;  // units a second; the tips come with the latter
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
    void BeHeard();  // before it turns round
    bool MoveSpikes(Vector3 goal, float speed, float nearEnough = 0.1f);

    float _startTime = 0;  // seconds until the first beat
    bool _up = false;      // rises, or stands out
    bool _moveUp = true;   // the tips are out
    float warningLeft = 0, restLeft = 0;
    bool isAvoided = false;  // by the bot partner
};

// The space in front of an enemy into which it breathes: whoever it touches there burns or freezes.
// It stands below its enemy, with a volume that is off and the effect that one sees.
#pragma once

#include "engine/Component.h"

class EnemyBehavior;

enum class BreathKind { Fire, Frost };

class Breath : public Component {
public:
    BreathKind Kind = BreathKind::Fire;
    float Duration = 2;    // of the burn or the frost, in seconds
    int Ticks = 4;         // in which it deals the enemy's damage
    float Delay = 0.35f;   // until the breath is there
    bool IsTouch = false;  // spares who has just been touched

    void Begin();
    void End();

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;

private:
    Routine Reach();

    Ref<EnemyBehavior> enemy;
    RoutineHandle reaching;
};

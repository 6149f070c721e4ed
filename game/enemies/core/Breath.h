// The area in front of an enemy that its breath fills: players touched there burn or freeze. A
// child of the enemy, with a disabled collider and a particle effect.
#pragma once

#include "engine/Component.h"

class EnemyBehavior;

enum class BreathKind { Fire, Frost };

class Breath : public Component {
public:
    BreathKind Kind = BreathKind::Fire;
    float Duration = 2;    // of the burn or frost, in seconds
    int Ticks = 4;         // over which the enemy's damage is spread
    float Delay = 0.35f;   // seconds until the breath does damage
    bool IsTouch = false;  // counts as a touch: spares a player who was just touched

    void Begin();
    void End();

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;

private:
    Routine EnableAfterDelay();

    Ref<EnemyBehavior> enemy;
    RoutineHandle enableRoutine;
};

// Flies until a wall is near, then back to who threw it, whatever is in its way. When he is gone,
// it flies on and ends like any shot.
#pragma once

#include "game/enemies/core/EnemyShot.h"

// Turns what flies to who threw it. True when he is near enough to catch it.
bool TurnHome(SceneObject& thrown, const CharacterBehavior& thrower, float catchDistance);

class ReturningShot : public StraightShot {
public:
    float RayDist = 0.6f;     // from the wall
    float CatchDistance = 1;  // from the thrower
    std::string BounceSound;

protected:
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;

private:
    void TurnBack();

    bool isReturning = false;
};

// Flies until a wall is near, then back to its thrower, through anything in its way. If the thrower
// is gone, it flies on and ends like any other shot.
#pragma once

#include "game/enemies/core/EnemyShot.h"

// Turns a thrown object towards its thrower. Returns true if it is close enough to be caught.
bool TurnToThrower(SceneObject& thrown, const CharacterBehavior& thrower, float catchDistance);

class ReturningShot : public StraightShot {
public:
    float RayDist = 0.6f;     // distance from a wall at which it turns back
    float CatchDistance = 1;  // distance from the thrower at which it is caught
    std::string BounceSound;

protected:
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;

private:
    void TurnBack();

    bool isReturning = false;
};

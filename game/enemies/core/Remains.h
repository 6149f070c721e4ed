// What stays behind for a while: wrecks and hazards on the ground.
#pragma once

#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "game/enemies/core/EnemyShot.h"

class EnemyBehavior;

// Call this from the DoOnDeath of enemies that leave a wreck, before the base version. Returns null
// if the enemy is removed while still alive.
SceneObject* LeaveWreck(const EnemyBehavior& dying, const Template<>& wreck, bool onGround = false);

// The DeathEffect of enemies that have no death animation of their own: a copy of the model that
// plays one in their place.
class Fallen : public Component {
public:
    void DieAnimation() { object->Destroy(); }

protected:
    void OnCreate() override;
    void OnFrame() override;
};

// Stays for a while, then stops doing damage, sinks into the ground and disappears.
class Sinking : public Component {
public:
    float TimeToStay = 4;        // seconds
    float MovementSpeed = 0.5f;  // downwards, units a second
    float Depth = 0.5f;          // how far it sinks before it is removed
    ::InPause InPause = ::InPause::Wait;

protected:
    void OnFrame() override;

private:
    void StartSinking();
    bool isSinking = false;
};

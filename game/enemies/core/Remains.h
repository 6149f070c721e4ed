// What stays behind for a while: wrecks and hazards on the ground.
#pragma once

#include "engine/Template.h"
#include "game/enemies/core/EnemyShot.h"

class EnemyBehavior;

// For the DoOnDeath of who breaks apart, before it calls the base. None when it is taken away
// alive.
SceneObject* LeaveWreck(const EnemyBehavior& dying, const Template<>& wreck, bool onGround = false);

// The DeathEffect of whoever has no death animation: a copy of the figure, which plays it in its
// place.
class Fallen : public Component {
public:
    void DieAnimation() { object->Destroy(); }

protected:
    void OnCreate() override;
    void OnFrame() override;
};

// Lies there, then hurts nobody any more, sinks and is gone.
class Sinking : public Component {
public:
    float TimeToStay = 4;        // seconds
    float MovementSpeed = 0.5f;  // down, units a second
    float Depth = 0.5f;          // below the ground, where it ends
    ::InPause InPause = ::InPause::Wait;

protected:
    void OnFrame() override;

private:
    void Loosen();
    bool isSinking = false;
};

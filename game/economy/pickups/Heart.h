// A heart that pops out of a dead enemy, waits a moment and flies to the character it heals.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class Body;
class CharacterBehavior;
class PlayerParameters;

class Heart : public Component {
public:
    float Gravity = 20;
    float Height = 70;  // launch angle in degrees
    Ref<Body> Rb;
    float RandomRadiusToFall = 1.2f;
    bool IsFake = false;      // only shown for another player; heals nobody on this client
    Ref<SceneObject> target;  // the local hero unless set

    void Heal(CharacterBehavior& character);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerStay(Collider* other) override;
    void CheckContent(ContentReport& report) const override;

private:
    Routine SimulateProjectile();
    void CopyForOtherPlayers();
    void HealPlayer(PlayerParameters& stats);

    float _timer = 1;  // seconds until it flies
    float _heal = 0;   // amount healed
    Vector3 _destPos;
    float _startYPos = 0;
};

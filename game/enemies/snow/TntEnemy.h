// Dynamate: a cub that pushes a barrel of powder after the hero. Once it is beaten the fuse burns:
// the barrel blows up, and the cub is off over the gate.
#pragma once

#include "game/enemies/core/PursuingEnemy.h"

class BearTnt;
class Fuse;

class TntEnemy : public PursuingEnemy {
public:
    Ref<SceneObject> TntCart;  // with the barrel

    void PlayDeathAnimation() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine Vanish();

    Ref<Fuse> fuse;
    Ref<BearTnt> _bearTntSC;
};

// The cub.
class BearTnt : public Component {
public:
    float Speed = 5;  // beyond the gate

    void SetCanMove();  // from now on it runs
    bool IsGone() const { return isGone; }

protected:
    void OnFrame() override;

private:
    void LeapOver();

    bool _canMove = false, _goToEnd = false, isGone = false;
    Vector3 gate;  // where it leaps off
};

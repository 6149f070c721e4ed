// Dynamate: a cub that pushes a powder keg after the hero. Once it is beaten, the fuse burns down,
// the keg blows up, and the cub escapes over the gate.
#pragma once

#include "game/enemies/core/PursuingEnemy.h"

class BearTnt;
class Fuse;

class TntEnemy : public PursuingEnemy {
public:
    Ref<SceneObject> TntCart;  // with the keg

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
    float Speed = 5;  // while leaping over the gate

    void SetCanMove();  // sends it running
    bool IsGone() const { return isGone; }

protected:
    void OnFrame() override;

private:
    void LeapOver();

    bool _canMove = false, _goToEnd = false, isGone = false;
    Vector3 gate;  // where it leaps off
};

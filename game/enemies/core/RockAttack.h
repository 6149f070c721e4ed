// Rocks that burst out of the ground at the end of a crack, or where a priest strikes.
#pragma once

#include "engine/Component.h"

class Animator;

// Parent of rocks that strike at its own position. It holds the collider that does the damage.
class RockSpawner {
public:
    virtual void DestroyCollider() = 0;    // the strike is over
    virtual void DestroyGameObject() = 0;  // the rocks are gone, so it can be removed too

protected:
    ~RockSpawner() = default;
};

class RockAttack : public Component {
public:
    // May be called before its first frame.
    void Prepare();  // announces the strike; only the first call counts
    void Attack();

    void DestroyParentCollider();  // both called by the animation
    void DestroyParent();

private:
    void Play(const char* trigger);
    bool _doAnimOnce = false;  // has been announced
};

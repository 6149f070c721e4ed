// Rocks that break out of the ground where a crack ends, or where a priest lets them.
#pragma once

#include "engine/Component.h"

class Animator;

// Whoever lets rocks strike at a place of its own; it holds the volume that hurts.
class RockSpawner {
public:
    virtual void DestroyCollider() = 0;    // the strike is over
    virtual void DestroyGameObject() = 0;  // the rocks have gone, so it may go too

protected:
    ~RockSpawner() = default;
};

class RockAttack : public Component {
public:
    // May be called before its first frame.
    void Prepare();  // announces them, once
    void Attack();

    void DestroyParentCollider();  // these two are told by the clip
    void DestroyParent();

private:
    void Play(const char* trigger);
    bool _doAnimOnce = false;  // has been announced
};

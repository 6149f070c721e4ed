// The torches around a room, which are this object's children. They throw embers at a hero who
// stays in one place. In co-op, each game does this for its own hero only, and the partner doesn't
// see it.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

class EnemyBehavior;

class Watchfires : public Component {
protected:
    void OnFrame() override;

private:
    void Throw(EnemyBehavior& owner, Vector3 heroPosition) const;

    Template<class LobbedShot> Ember;  // as strong as the enemies in the room
    float patience = 4;                // seconds of rest until the first throw
    Vector3 restPosition;
    float restTime = 0;
};

// The torches round a room, which are its object's children: they throw at whoever rests between
// them. Each player's game does so for his own hero, and shows it to him alone.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

class EnemyBehavior;

class Watchfires : public Component {
protected:
    void OnFrame() override;

private:
    void Throw(EnemyBehavior& master, Vector3 place) const;

    Template<class LobbedShot> Ember;  // hurts as much as those who fight here
    float patience = 4;                // seconds until the first one
    Vector3 restsAt;
    float rested = 0;
};

// What the hero's plane fires: passes over rocks, and hits only whoever is in the band.
#pragma once

#include "game/skills/NewBullet.h"

class QuarnPlaneBullet : public NewBullet {
protected:
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
};

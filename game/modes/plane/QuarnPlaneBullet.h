// The bullet of the hero's plane. It passes over rocks, and hits ground enemies only in the band.
#pragma once

#include "game/skills/NewBullet.h"

class QuarnPlaneBullet : public NewBullet {
protected:
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
};

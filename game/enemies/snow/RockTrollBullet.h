// A rock that is thrown over everything and breaks at whatever it meets.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class RockTrollBullet : public LobbedShot {
protected:
    void OnTriggerEnter(Collider* other) override;
    void Land() override;
};

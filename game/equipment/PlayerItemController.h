// What a hero wears in a run, and the puppet of the partner's one shows.
#pragma once

#include "game/equipment/ItemController.h"

class PlayerItemController : public ItemController {
public:
    void SetDefaultWeapon() {}
};

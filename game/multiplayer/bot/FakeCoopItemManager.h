// What the bot partner carries: a weapon that chance takes from the catalogue.
#pragma once

#include "game/items/PlayerItemController.h"

class FakeCoopItemManager : public PlayerItemController {
public:
    void EquipItem(const std::shared_ptr<EquipableItem>& item) override;

protected:
    void OnFirstFrame() override;
};

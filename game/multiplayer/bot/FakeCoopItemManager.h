// Equips the bot partner with a random weapon from the item catalogue.
#pragma once

#include "game/items/PlayerItemController.h"

class FakeCoopItemManager : public PlayerItemController {
public:
    void EquipItem(const std::shared_ptr<EquipableItem>& item) override;

protected:
    void OnFirstFrame() override;
};

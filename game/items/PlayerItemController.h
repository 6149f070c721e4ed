// The player's own character wears what is chosen in the menu, and keeps that choice. The partner
// sees its weapon.
#pragma once

#include "game/items/ItemController.h"

class IKControl;

class PlayerItemController : public ItemController {
public:
    Ref<IKControl> _IKControl;

    static void SendLoadout();  // to the backend

    void SetDefaultWeapon();
    void EquipItemsFromItemManager();
    void EquipItem(const std::shared_ptr<EquipableItem>& item) override;
    void UnequipItem(const std::shared_ptr<EquipableItem>& item) override;
    void ShowVisibleItem(int id);  // of the catalogue, on the partner's copy; below 0 for none

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void ShowWeaponToPartner();
};

// Of the partner's hero as it is seen here, who tells what to show.
class RemotePlayerItemController : public PlayerItemController {
protected:
    void OnFirstFrame() override;
};

// Of a picture of the hero, which only shows the weapon that is worn.
class PicturedItemController : public ItemController {
    void OnFrame() override;

    std::shared_ptr<EquipableItem> shown;
};

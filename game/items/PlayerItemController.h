// Equips the player's own character with the items chosen in the menu, and saves that choice. The
// partner sees the weapon.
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
    void ShowVisibleItem(int id);  // catalogue ID, shown on the partner's copy; below 0 for none

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void ShowWeaponToPartner();
};

// On the local copy of the partner's hero. The partner's game decides what it shows.
class RemotePlayerItemController : public PlayerItemController {
protected:
    void OnFirstFrame() override;
};

// On a picture of the hero, which only shows the equipped weapon.
class PicturedItemController : public ItemController {
    void OnFrame() override;

    std::shared_ptr<EquipableItem> shown;
};

// Tells which parts of the menu need the player's attention. Until the player has signed in, most
// checks return false or 0.
#pragma once

class EquipableItem;
class UI_Item;

class NotificationManager {
public:
    static void RefreshAllNotifications();  // all badges check again

    static bool IsItemEquiped(const UI_Item& tile);
    static bool Check_HasItemsToEquip();  // into an empty slot
    static bool Check_CanFuse(const EquipableItem& item);
    static bool Check_HasAnyItemsToFuse();
    static bool Check_CanUpgradeItem(const EquipableItem& item);  // ignores the price in coins
    static bool Check_HasItemsToUpgrate();                        // among the equipped ones

    static int Check_HasCommonChestsToOpen();
    static int Check_HasEpicChestsToOpen();
    static int Check_HasEpicPackChestsToOpen();
    static bool Check_HasFreeCrate();

    static bool Check_HasTalentsAvailable();
    static bool Check_HasUnclamedRewards();
    static bool Check_HasDailyGift();
};

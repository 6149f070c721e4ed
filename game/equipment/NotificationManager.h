// Answers what waits for the player in the menu. While nobody is signed in, that is mostly nothing.
#pragma once

class EquipableItem;
class UI_Item;

class NotificationManager {
public:
    static void RefreshAllNotifications();  // every badge asks anew

    static bool IsItemEquiped(const UI_Item& tile);
    static bool Check_HasItemsToEquip();  // into an empty place
    static bool Check_CanFuse(const EquipableItem& item);
    static bool Check_HasAnyItemsToFuse();
    static bool Check_CanUpgradeItem(const EquipableItem& item);  // whatever it costs in coins
    static bool Check_HasItemsToUpgrate();                        // among those worn

    static int Check_HasCommonChestsToOpen();
    static int Check_HasEpicChestsToOpen();
    static int Check_HasEpicPackChestsToOpen();
    static bool Check_HasFreeCrate();

    static bool Check_HasTalentsAvailable();
    static bool Check_HasUnclamedRewards();
    static bool Check_HasDailyGift();
};

// The small signs on the menu's buttons that something waits there.
#pragma once

class NotificationManager {
public:
    static void RefreshAllNotifications() {}
};

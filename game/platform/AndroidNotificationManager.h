// Schedules reminders that the device shows. Does nothing on a device without notifications.
#pragma once

#include <cstdint>
#include <string>

#include "engine/Event.h"

class AndroidNotificationManager {
public:
    static AndroidNotificationManager Instance;

    void CreateAndroidNotificationChannel(const std::string& id, const std::string& name,
                                          const std::string& description);
    void DeleteChannel(const std::string& channelID);
    // Returns the notification's ID. The fire time is in milliseconds since 1970.
    int CreateAndScheduleNotification(const std::string& notificationTitle,
                                      const std::string& notificationText, int64_t fireTime,
                                      const std::string& channelID);
    void CreateAndScheduleNotification(const std::string& notificationTitle,
                                       const std::string& notificationText, int64_t fireTime,
                                       const std::string& channelID,
                                       const std::string& playerPrefsKey);  // stores the ID there
    void CancelNotification(int id);
    void CancelAllScheduledNotifications();  // also removes the visible ones
    // Called when the player has opened the game from a reminder in this channel.
    void ProcessLastOpenedNotification(const std::string& channelID);
    Event<> CrateReminderOpened;  // raised by a reminder about a crate
};

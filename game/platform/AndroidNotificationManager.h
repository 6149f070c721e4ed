// The reminders that the device keeps for the game. Without such a device nothing happens.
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
    // Gives the device's number for it. The fire time is in milliseconds since 1970.
    int CreateAndScheduleNotification(const std::string& notificationTitle,
                                      const std::string& notificationText, int64_t fireTime,
                                      const std::string& channelID);
    void CreateAndScheduleNotification(const std::string& notificationTitle,
                                       const std::string& notificationText, int64_t fireTime,
                                       const std::string& channelID,
                                       const std::string& playerPrefsKey);  // keeps the number
    void CancelNotification(int id);
    void CancelAllScheduledNotifications();  // and takes away those that can be seen
    // The player has come by a reminder of this channel.
    void ProcessLastOpenedNotification(const std::string& channelID);
    Event<> CrateAskedFor;  // by such a reminder
};

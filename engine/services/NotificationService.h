// Reminders that the device shows by itself while the game is in the background.
#pragma once

#include <cstdint>
#include <string>

#include "engine/Event.h"

struct NotificationChannel {  // a category of reminders, as listed in the device's settings
    std::string Id, Name, Description;
};

struct LocalNotification {
    std::string Title, Text;
    int64_t FireTime;     // milliseconds since 1970
    std::string Channel;  // a channel's Id
};

class NotificationService {
public:
    static inline NotificationService* Instance = nullptr;  // set at startup

    virtual ~NotificationService() = default;
    virtual void RegisterChannel(const NotificationChannel& channel) = 0;
    virtual void DeleteChannel(const std::string& id) = 0;
    // Returns the reminder's ID, counting from 1. A reminder that falls due while the player is in
    // the game is never shown.
    virtual int Schedule(const LocalNotification& notification) = 0;
    virtual void Cancel(int id) = 0;
    virtual void CancelAll() = 0;  // including those already shown

    // Called continuously by the game's window, even while it is minimised and no frames run.
    // Returns true if the player has tapped a reminder and wants to see the game.
    virtual bool Update(bool isMinimised) = 0;
    Event<const std::string&> opened;  // the channel of the tapped reminder, in the next frame
};

// Reminders that the device shows by itself while the game is in the background.
#pragma once

#include <cstdint>
#include <string>

#include "engine/Event.h"

struct NotificationChannel {  // a kind of reminders, as the player finds it among his settings
    std::string Id, Name, Description;
};

struct LocalNotification {
    std::string Title, Text;
    int64_t FireTime;     // milliseconds since 1970
    std::string Channel;  // an Id
};

class NotificationService {
public:
    static inline NotificationService* Instance = nullptr;  // the program's start sets it

    virtual ~NotificationService() = default;
    virtual void RegisterChannel(const NotificationChannel& channel) = 0;
    virtual void DeleteChannel(const std::string& id) = 0;
    // Gives its ID, from 1. If its time comes while the player is in the game, he never sees it.
    virtual int Schedule(const LocalNotification& notification) = 0;
    virtual void Cancel(int id) = 0;
    virtual void CancelAll() = 0;  // shown ones go, too

    // The game's window calls it all the time, also while it is minimised and no frames run. True:
    // the player has chosen a reminder, and wants to see the game.
    virtual bool Update(bool isMinimised) = 0;
    Event<const std::string&> opened;  // the chosen one's channel, told in the next frame
};

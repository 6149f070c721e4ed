// Shows reminders as desktop notifications, or in the log if there is no desktop. They only appear
// while the game is minimised, because nothing is left to show them once it has ended.
#pragma once

#include <map>

#include "engine/services/NotificationService.h"
#include "standins/device/NotificationArea.h"

class LocalDevice;

class LocalNotifications : public NotificationService {
public:
    explicit LocalNotifications(const LocalDevice& device) : device(device) {}
    ~LocalNotifications() override { LocalNotifications::CancelAll(); }

    void RegisterChannel(const NotificationChannel& channel) override;
    void DeleteChannel(const std::string& id) override { channels.erase(id); }
    int Schedule(const LocalNotification& notification) override;
    void Cancel(int id) override;
    void CancelAll() override;
    bool Update(bool isMinimised) override;

private:
    struct Shown {
        uint32_t number;  // the desktop's ID for it
        std::string channel;
    };
    void Show(int id, const LocalNotification& notification);
    bool NotifyClicked();

    const LocalDevice& device;
    NotificationArea desktop;
    std::map<std::string, std::string> channels;  // names by ID
    std::map<int, LocalNotification> scheduled;   // by ID
    std::map<int, Shown> shown;
    int lastId = 0;
};

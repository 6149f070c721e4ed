// Reminders on the desktop, or in the log where there is none. Nobody is left to show them once the
// game has ended, so that they only come while it is minimised.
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
        uint32_t number;  // in the desktop's area
        std::string channel;
    };
    void Show(int id, const LocalNotification& notification);
    bool TellChosen();

    const LocalDevice& device;
    NotificationArea desktop;
    std::map<std::string, std::string> channels;  // their names
    std::map<int, LocalNotification> waiting;     // by ID
    std::map<int, Shown> shown;
    int lastId = 0;
};

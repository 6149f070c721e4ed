// The desktop's notification area, reached through the session bus.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct DBusConnection;

class NotificationArea {
public:
    // Returns the notification's number; 0 if there is no notification area.
    uint32_t Show(const std::string& title, const std::string& text);
    void Close(uint32_t number);
    std::vector<uint32_t> TakeClicked();  // those clicked since the last call

private:
    bool Connect();

    struct BusCloser {
        void operator()(DBusConnection* bus) const;
    };
    std::unique_ptr<DBusConnection, BusCloser> bus;
};

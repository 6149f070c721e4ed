#include "standins/device/LocalNotifications.h"

#include <chrono>

#include "engine/Log.h"
#include "engine/Mailbox.h"
#include "standins/device/LocalDevice.h"

static int64_t Now() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

void LocalNotifications::RegisterChannel(const NotificationChannel& channel) {
    channels[channel.Id] = channel.Name;
}

int LocalNotifications::Schedule(const LocalNotification& notification) {
    scheduled[++lastId] = notification;
    return lastId;
}

void LocalNotifications::Cancel(int id) {
    scheduled.erase(id);
    if (auto found = shown.extract(id)) desktop.Close(found.mapped().number);
}

void LocalNotifications::CancelAll() {
    scheduled.clear();
    while (!shown.empty()) Cancel(shown.begin()->first);
}

bool LocalNotifications::Update(bool isMinimised) {
    bool isWanted = NotifyClicked();
    if (!isMinimised)  // the player is back and no longer needs them
        while (!shown.empty()) Cancel(shown.begin()->first);
    for (auto next = scheduled.begin(); next != scheduled.end();) {
        if (next->second.FireTime > Now()) {
            ++next;
            continue;
        }
        auto due = scheduled.extract(next++);
        if (isMinimised) Show(due.key(), due.mapped());
    }
    return isWanted;
}

void LocalNotifications::Show(int id, const LocalNotification& notification) {
    const auto& [title, text, time, channel] = notification;
    uint32_t number = device.options.isUnattended ? 0 : desktop.Show(title, text);
    if (number != 0)
        shown[id] = {number, channel};
    else
        LogInfo("Reminder, ", channels[channel], ": ", text);
}

bool LocalNotifications::NotifyClicked() {
    if (shown.empty()) return false;
    bool wasClicked = false;
    for (uint32_t number : desktop.TakeClicked()) {
        auto found =
            std::ranges::find(shown, number, [](auto& entry) { return entry.second.number; });
        if (found == shown.end()) continue;  // from another program
        wasClicked = true;
        Mailbox::Post([this, channel = found->second.channel] { opened.Raise(channel); });
    }
    return wasClicked;
}

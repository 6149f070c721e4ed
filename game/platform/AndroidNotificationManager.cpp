#include "game/platform/AndroidNotificationManager.h"

#include "engine/Preferences.h"
#include "engine/services/NotificationService.h"

AndroidNotificationManager AndroidNotificationManager::Instance;

void AndroidNotificationManager::CreateAndroidNotificationChannel(const std::string& id,
                                                                  const std::string& name,
                                                                  const std::string& description) {
    if (auto* device = NotificationService::Instance)
        device->RegisterChannel({id, name, description});
}

void AndroidNotificationManager::DeleteChannel(const std::string& channelID) {
    if (auto* device = NotificationService::Instance) device->DeleteChannel(channelID);
}

int AndroidNotificationManager::CreateAndScheduleNotification(const std::string& notificationTitle,
                                                              const std::string& notificationText,
                                                              int64_t fireTime,
                                                              const std::string& channelID) {
    auto* device = NotificationService::Instance;
    return device ? device->Schedule({notificationTitle, notificationText, fireTime, channelID})
                  : 0;
}

void AndroidNotificationManager::CreateAndScheduleNotification(const std::string& notificationTitle,
                                                               const std::string& notificationText,
                                                               int64_t fireTime,
                                                               const std::string& channelID,
                                                               const std::string& playerPrefsKey) {
    Preferences::SetInt(
        playerPrefsKey,
        CreateAndScheduleNotification(notificationTitle, notificationText, fireTime, channelID));
}

void AndroidNotificationManager::CancelNotification(int id) {
    if (auto* device = NotificationService::Instance) device->Cancel(id);
}

void AndroidNotificationManager::CancelAllScheduledNotifications() {
    if (auto* device = NotificationService::Instance) device->CancelAll();
}

void AndroidNotificationManager::ProcessLastOpenedNotification(const std::string& channelID) {
    if (channelID == "CommonCrate" || channelID == "EpicCrate") CrateReminderOpened.Raise();
}

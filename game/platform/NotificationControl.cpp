#include "game/platform/NotificationControl.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/services/NotificationService.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/platform/AndroidNotificationManager.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/LocalizationController.h"

DESCRIBE(NotificationControl, Component)

using GamesparksData::PlayerData;
using GamesparksData::ServerTime;

static constexpr int64_t Minute = 60'000, Hour = 60 * Minute, Day = 24 * Hour;
static AndroidNotificationManager& Manager = AndroidNotificationManager::Instance;

namespace {
struct Reminder {
    NotificationChannel channel;
    std::vector<std::string> texts;  // text keys; one is picked at random

    template <class... Key>
    void Plan(int64_t time, const Key&... playerPrefsKey) const {
        Manager.CreateAndroidNotificationChannel(channel.Id, channel.Name, channel.Description);
        const std::string& text = LocalizationController::GetSingleText(Chance().Pick(texts));
        Manager.CreateAndScheduleNotification("Vextarion", text, time, channel.Id,
                                              playerPrefsKey...);
    }
};
}  // namespace

static const std::vector<std::string> EpicTexts{
    "Reminder_EpicCrate_1", "Reminder_EpicCrate_2", "Reminder_EpicCrate_3",
    "Reminder_EpicCrate_4", "Reminder_EpicCrate_4",  // picked twice as often as the others
};
static const Reminder DailyGift{{"DailyGift", "Daily Gift", "Notification channel for daily gift"},
                                {"Reminder_DailyGift_1", "Reminder_DailyGift_2",
                                 "Reminder_DailyGift_3", "Reminder_DailyGift_4"}};
static const Reminder CommonCrate{
    {"CommonCrate", "Common crate", "Channel for crate notification"},
    {"Reminder_CommonCrate_1", "Reminder_CommonCrate_2", "Reminder_CommonCrate_3"}};
static const Reminder EpicCrate{{"EpicCrate", "Epic crate", "Channel for crate notification"},
                                EpicTexts};
static const Reminder Weekly{{"WeeklyNotification", "Weekly Notification", "Weekly Notification"},
                             EpicTexts};
static const Reminder EnergyFull{
    {"EnergyFullNotification", "Energy", "Notification channel when energy is full"},
    {"Reminder_Energy_1"}};

void NotificationControl::OnCreate() {
    object->KeepAcrossScenes();
    Manager.CancelAllScheduledNotifications();
    if (auto* device = NotificationService::Instance)
        device->opened.Add(this, &NotificationControl::OnOpened);
}

void NotificationControl::OnOpened(const std::string& channel) {
    Manager.ProcessLastOpenedNotification(channel);
}

void NotificationControl::OnApplicationPause(bool isPaused) {
    if (!isPaused) return;
    Manager.CancelAllScheduledNotifications();
    if (!IsSignedIn() || ServerTime == 0) return;  // 0 while still loading
    PlanDailyGifts();
    PlanCrate(CrateType::Common);
    PlanCrate(CrateType::Epic);
    PlanWeekly();
    PlanEnergy();
    LogInfo("Rescheduled All Notifications");
}

// Returns 4 p.m. in the player's time zone, that many days from today.
static int64_t AfternoonIn(int days) {
    return ExtensionMethods::EndOfLocalDay(ServerTime) + (days - 1) * Day + 16 * Hour;
}

void NotificationControl::PlanDailyGifts() {
    for (int day = 0; day < 3; ++day) {
        std::string key = Text("DailyGift", day);
        Manager.CancelNotification(Preferences::GetInt(key));
        DailyGift.Plan(AfternoonIn(day + 1), key);
    }
}

void NotificationControl::PlanWeekly() {
    Weekly.Plan(AfternoonIn(7));
}

static DateTime DayOf(int64_t time) {
    return ExtensionMethods::GetDateMidnight(ExtensionMethods::TimestampToUTC(time));
}

// Once for each crate: the profile remembers the reminder until the next crate's timer starts.
void NotificationControl::PlanCrate(CrateType type) {
    bool isCommon = type == CrateType::Common;
    int64_t started = isCommon ? PlayerData.CommonCrateRewardTimerStarted
                               : PlayerData.EpicCrateRewardTimerStarted;
    int64_t& planned =
        isCommon ? PlayerData.CommonCrateNotificationTime : PlayerData.EpicCrateNotificationTime;
    if (started == -1 || planned != -1) return;
    int64_t time = started + (isCommon ? 1 : 7) * Day + 10 * Minute;
    int64_t epic = PlayerData.EpicCrateNotificationTime;
    if (isCommon && epic != -1 && DayOf(epic) == DayOf(time)) return;  // one per day is enough

    planned = time;
    GamesparksManager::Instance.LogEventRequest(
        GamesparksShortCodes::S_SET_CRATE_NOTIFICATION_TIMERS, "DATA",
        {{"CrateType", int(type)}, {"NotificationTime", time}});
    (isCommon ? CommonCrate : EpicCrate).Plan(time);
}

void NotificationControl::PlanEnergy() {
    const auto& settings = GamesparksData::GameSettingsGS;
    int missing = settings.MaximumEnergyAmount - PlayerData.Energy;
    if (missing <= 0) return;
    const auto& refill = settings.EnergyRewardTimer;
    int64_t each = refill.Minutes * Minute + int64_t(refill.Seconds * 1000);
    EnergyFull.Plan(ServerTime + 5 * Minute + missing * each);
}

#include "engine/Steps.h"
#include "engine/services/NotificationService.h"
#include "game/menu/ScreenScroll.h"
#include "standins/device/LocalNotifications.h"
#include "tests/game/backend/TestSession.h"

namespace {
constexpr int64_t Minute = 60'000, Hour = 60 * Minute, Day = 24 * Hour;

struct RecordingNotifications : NotificationService {
    RecordingNotifications() { Instance = this; }
    ~RecordingNotifications() override { Instance = nullptr; }

    void RegisterChannel(const NotificationChannel& channel) override {
        channels.insert(channel.Id);
    }
    void DeleteChannel(const std::string& id) override { channels.erase(id); }
    int Schedule(const LocalNotification& notification) override {
        CHECK(channels.contains(notification.Channel));
        planned[++last] = notification;
        return last;
    }
    void Cancel(int id) override { planned.erase(id); }
    void CancelAll() override { planned.clear(); }
    bool Update(bool) override { return false; }

    // Channels, and minutes from now, in the order of scheduling.
    std::vector<std::pair<std::string, int64_t>> Plans() const {
        std::vector<std::pair<std::string, int64_t>> plans;
        for (auto& [id, notification] : planned)
            plans.emplace_back(notification.Channel,
                               (notification.FireTime - GamesparksData::ServerTime) / Minute);
        return plans;
    }

    std::set<std::string> channels;
    std::map<int, LocalNotification> planned;
    int last = 0;
};
using Plans = std::vector<std::pair<std::string, int64_t>>;
}  // namespace

TEST_CASE("Minimising the game schedules reminders of everything that awaits the player") {
    RecordingNotifications recorder;
    TestSession session;
    Steps::NotifyPause(true);
    CHECK(recorder.planned.empty());  // nobody is signed in yet
    REQUIRE(session.ReachMenu());
    AdvanceFrames(3);

    auto& player = GamesparksData::PlayerData;
    int64_t& now = GamesparksData::ServerTime;
    now = 20000 * Day + 23 * Hour + 59 * Minute;
    player.UtcOffset = 0;
    player.Energy = 16;
    player.CommonCrateRewardTimerStarted = player.EpicCrateRewardTimerStarted = now;
    player.CommonCrateNotificationTime = player.EpicCrateNotificationTime = -1;
    int afternoon = 16 * 60 + 1, day = 24 * 60;
    Plans dailyGifts{{"DailyGift", afternoon},
                     {"DailyGift", afternoon + day},
                     {"DailyGift", afternoon + 2 * day}};
    Plans first = dailyGifts;
    first.insert(first.end(), {{"CommonCrate", day + 10},
                               {"EpicCrate", 7 * day + 10},
                               {"WeeklyNotification", afternoon + 6 * day},
                               {"EnergyFullNotification", 5 + 4 * 3}});
    Steps::NotifyPause(true);
    CHECK(recorder.Plans() == first);
    CHECK(session.backend->exchanges.back().event == "SET_CRATE_NOTIFICATION_TIMERS");

    // Crates remind only once. Days are those of the player's time zone.
    Steps::NotifyPause(false);
    player.UtcOffset = 1;
    player.Energy = 20;
    Steps::NotifyPause(true);
    Plans later = dailyGifts;
    for (auto& plan : later) plan.second += day - 60;
    later.emplace_back("WeeklyNotification", afternoon + 7 * day - 60);
    CHECK(recorder.Plans() == later);

    // Two crates on one day: the epic one's reminder is enough.
    player.CommonCrateNotificationTime = -1;
    player.EpicCrateNotificationTime = now + (day + 5) * Minute;
    Steps::NotifyPause(true);
    CHECK(recorder.Plans() == later);
    CHECK(player.CommonCrateNotificationTime == -1);
}

TEST_CASE("A crate reminder opens the shop, any other the home page") {
    RecordingNotifications recorder;
    TestSession session;
    REQUIRE(session.ReachMenu());
    AdvanceFrames(60);
    auto isAt = [](int page) {
        AdvanceFrames(60);
        ScreenScroll& pages = *ScreenScroll::Instance;
        return pages.GetCurrentlyActiveScreen() == pages.Screen(page);
    };
    recorder.opened.Raise("DailyGift");
    CHECK(isAt(2));
    recorder.opened.Raise("EpicCrate");
    CHECK(isAt(0));
}

TEST_CASE("Reminders are shown only while the game is minimised") {
    StartOver();
    LocalDevice device({.isUnattended = true, .answers = {}, .answerTime = 0});
    LocalNotifications notifications(device);
    TestLog log;
    notifications.RegisterChannel({"Gift", "Gifts", ""});
    notifications.Schedule({"Vextarion", "missed", 1, "Gift"});
    notifications.Update(false);
    notifications.Schedule({"Vextarion", "due", 1, "Gift"});
    notifications.Schedule({"Vextarion", "far", INT64_MAX, "Gift"});
    notifications.Cancel(notifications.Schedule({"Vextarion", "cancelled", 1, "Gift"}));
    notifications.Update(true);
    CHECK(log.Has("Reminder, Gifts: due"));
    for (const char* text : {"missed", "far", "cancelled"}) CHECK_FALSE(log.Has(text));
}

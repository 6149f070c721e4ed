// The player's profile as a whole, the server's clock, and the player's language and name.
#include <algorithm>
#include <cmath>

#include "engine/Describe.h"
#include "engine/Text.h"
#include "standins/backend/Events.h"
#include "standins/backend/Progress.h"
#include "standins/backend/Wallet.h"

namespace backend {

static constexpr int MaxNameLength = 16;

static int HoursBetween(int64_t localTime, int64_t utc) {
    double hours = std::round(double(localTime - utc) / Hour);
    return int(std::clamp(hours, -12.0, 14.0));
}

static int64_t ClientTime(const Fields& attribute) {
    std::string text = attribute.Text("CLIENT_TIME");
    size_t signLength = text.starts_with('-');  // negative before 1970
    if (text.size() == signLength || text.size() > 18 ||
        text.find_first_not_of("0123456789", signLength) != std::string::npos)
        throw Refusal("INVALID TIME");
    return std::stoll(text);
}

// The client waits for the midnight after these times. They move with the player, so that anything
// done on a local date stays on that date in every time zone.
static void ChangeTimeZone(Profile& profile, int utcOffset) {
    int64_t shift = (profile.UtcOffset - utcOffset) * Hour;
    for (int64_t* time :
         {&profile.DailyGiftData.RewardCollectTime, &profile.BossHuntData.LastPlayedTimestamp})
        if (*time != None) *time += shift;
    profile.UtcOffset = utcOffset;
}

Json LoadPlayer(Call& call) {
    Profile& profile = call.profile;
    ChangeTimeZone(profile, HoursBetween(ClientTime(call.attribute), call.deviceTime));
    if (!std::exchange(call.memory.IsSessionCounted, true)) {
        ++profile.Session;
        RefundHeldPayments(call);
    }
    CatchUpRefills(call);
    BeginHuntDay(call);
    UnlockNextChapter(call);  // an update may have added one
    return {{"PLAYER_ID", call.memory.PlayerID},
            {"SERVER_TIME", call.now},
            {"SECONDS", 0},
            {"TICKET_TIMER", 0},
            {"PLAYER", WriteRecord(profile)},
            {"CURRENCIES", call.Balances()}};
}

Json GetServerTime(Call& call) {
    return call.now;
}

Json SetLanguage(Call& call) {
    call.profile.Language = call.attribute.Text("LANGUAGE_CODE");
    return {};
}

static std::string Trimmed(const std::string& text) {
    size_t first = text.find_first_not_of(' ');
    return first == std::string::npos ? ""
                                      : text.substr(first, text.find_last_not_of(' ') - first + 1);
}

static bool IsValidName(const std::string& name) {
    auto isForbidden = [](char c) {
        return (unsigned char)(c) < ' ' || c == 127 || c == '<' || c == '>';
    };
    auto startsLetter = [](char c) { return (c & 0xC0) != 0x80; };  // in UTF-8
    int64_t length = std::ranges::count_if(name, startsLetter);
    return length >= 1 && length <= MaxNameLength && std::ranges::none_of(name, isForbidden);
}

static int ColorOf(const Fields& data) {
    int color = data.Int("Color");
    if (color < 0) throw Refusal("INVALID COLOR");
    return color;
}

static Json NameReply(const Call& call) {
    return {{"Name", call.profile.DisplayName}, {"Color", call.profile.DisplayNameColor}};
}

Json SetDisplayName(Call& call) {
    Fields data = call.attribute.Map("DATA");
    if (data.Bool("IsChangingName")) {
        std::string name = Trimmed(data.Text("Name"));
        if (!IsValidName(name)) throw Refusal("INVALID NAME");
        call.profile.DisplayName = name;
    }
    call.profile.DisplayNameColor = ColorOf(data);
    return NameReply(call);
}

Json SetNameColor(Call& call) {
    int color = call.attribute.Int("COLOR");
    if (color < 0) throw Refusal("INVALID COLOR");
    return call.profile.DisplayNameColor = color;
}

// Sent after the boot camp, often with "Guest". The player must have a name afterwards, whatever
// was requested.
Json SetInitialName(Call& call) {
    Fields data = call.attribute.Map("DATA");
    std::string name = Trimmed(data.Text("Name"));
    if (name == "Guest" || !IsValidName(name)) name = Text("Guest", call.random.Range(1000, 10000));
    call.profile.DisplayName = name;
    call.profile.DisplayNameColor = std::max(0, data.Int("Color"));
    return NameReply(call);
}

Json FinishTutorial(Call&) {
    return {};
}

}  // namespace backend

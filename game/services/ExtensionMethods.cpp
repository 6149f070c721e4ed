#include "game/services/ExtensionMethods.h"

#include <chrono>

#include "game/backend/GamesparksData.h"

using namespace std::chrono;
static constexpr int64_t Hour = 3'600'000, Day = 24 * Hour;

DateTime ExtensionMethods::TimestampToUTC(int64_t timestamp) {
    sys_time<milliseconds> moment{milliseconds(timestamp)};
    sys_days day = floor<days>(moment);
    year_month_day date = day;
    hh_mm_ss time{moment - day};
    return {int(date.year()),
            int(unsigned(date.month())),
            int(unsigned(date.day())),
            int(time.hours().count()),
            int(time.minutes().count()),
            int(time.seconds().count()),
            int(time.subseconds().count())};
}

int64_t ExtensionMethods::UTCToTimestamp(const DateTime& date) {
    sys_days day =
        year(date.year) / month(unsigned(date.month)) / std::chrono::day(unsigned(date.day));
    int64_t time = ((date.hour * 60LL + date.minute) * 60 + date.second) * 1000 + date.millisecond;
    return day.time_since_epoch().count() * Day + time;
}

static int64_t ToLocalTime(int64_t timestamp) {
    return timestamp + GamesparksData::PlayerData.UtcOffset * Hour;
}

DateTime ExtensionMethods::GetClientTime() {
    return TimestampToUTC(ToLocalTime(GamesparksData::ServerTime));
}

DateTime ExtensionMethods::GetDateMidnight(const DateTime& dateTime) {
    int64_t day = UTCToTimestamp({dateTime.year, dateTime.month, dateTime.day});
    return TimestampToUTC(day + Day);
}

int64_t ExtensionMethods::EndOfLocalDay(int64_t timestamp) {
    int64_t midnight = UTCToTimestamp(GetDateMidnight(TimestampToUTC(ToLocalTime(timestamp))));
    return midnight - (ToLocalTime(timestamp) - timestamp);
}

int ExtensionMethods::GetDaysPassedFromAccountCreation() {
    DateTime created = TimestampToUTC(ToLocalTime(GamesparksData::PlayerData.AccountCreated));
    return int((UTCToTimestamp(GetDateMidnight(GetClientTime())) -
                UTCToTimestamp(GetDateMidnight(created))) /
               Day);
}

int MathfExtension::CalculateBinomialCoeficient(int n, int i) {
    auto factorial = [](int number) {
        int product = 1;
        while (number > 1) product *= number--;
        return product;
    };
    return factorial(n) / (factorial(i) * factorial(n - i));
}

std::string StringExtension::RemoveChar(std::string stringToModify, char charToRemove) {
    std::erase(stringToModify, charToRemove);
    return stringToModify;
}

std::string StringExtension::Replace(std::string text, std::string_view part,
                                     std::string_view replacement) {
    for (size_t at = text.find(part); at != text.npos;
         at = text.find(part, at + replacement.size()))
        text.replace(at, part.size(), replacement);
    return text;
}

// Dates and times by the backend's clock. Timestamps are milliseconds since 1970; the player's
// local time differs from UTC by whole hours.
#pragma once

#include <cstdint>
#include <string>

struct DateTime {  // calendar date and time, without a time zone
    int year = 1970, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;
    bool operator==(const DateTime&) const = default;
};

class ExtensionMethods {
public:
    static DateTime TimestampToUTC(int64_t timestamp);
    static int64_t UTCToTimestamp(const DateTime& utcDate);
    static int64_t UTCDay(int64_t timestamp) { return timestamp / (24 * 3600 * 1000); }
    static DateTime GetClientTime();                            // the player's local time now
    static DateTime GetDateMidnight(const DateTime& dateTime);  // the midnight that ends that day
    static int64_t EndOfLocalDay(int64_t timestamp);            // the next local midnight
    static int GetDaysPassedFromAccountCreation();              // in local calendar days
};

class MathfExtension {
public:
    static int CalculateBinomialCoeficient(int n, int i);  // n up to 12
};

class StringExtension {
public:
    static std::string RemoveChar(std::string stringToModify, char charToRemove);
    static std::string Replace(std::string text, std::string_view part,
                               std::string_view replacement);
};

#include <doctest/doctest.h>

#include "game/backend/GamesparksData.h"
#include "game/services/ExtensionMethods.h"

TEST_CASE("Days begin at the player's midnight") {
    using Methods = ExtensionMethods;
    CHECK(Methods::TimestampToUTC(0) == DateTime{});
    CHECK(Methods::TimestampToUTC(951'782'400'000) == DateTime{2000, 2, 29});
    CHECK(Methods::UTCToTimestamp({2000, 2, 29, 13, 5, 7, 9}) == 951'782'400'000 + 47'107'009);
    CHECK(Methods::GetDateMidnight({2026, 12, 31}) == DateTime{2027, 1, 1});
    CHECK(Methods::GetDateMidnight({2026, 12, 18, 23, 59}) == DateTime{2026, 12, 19});

    struct Case {
        DateTime created, now;  // UTC
        int offset, days;
    };
    int64_t time = GamesparksData::ServerTime;
    for (Case c : {Case{{2026, 5, 1, 21, 30}, {2026, 5, 1, 22, 10}, 2, 1},
                   Case{{2026, 5, 1, 21, 30}, {2026, 5, 1, 22, 10}, 0, 0},
                   Case{{2026, 5, 1, 3}, {2026, 5, 3, 2}, -5, 2}}) {
        GamesparksData::PlayerData.UtcOffset = c.offset;
        GamesparksData::PlayerData.AccountCreated = Methods::UTCToTimestamp(c.created);
        GamesparksData::ServerTime = Methods::UTCToTimestamp(c.now);
        CHECK(Methods::GetDaysPassedFromAccountCreation() == c.days);
    }
    GamesparksData::ServerTime = time;
    GamesparksData::PlayerData = {};
}

#include "game/services/Timer.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Text.h"

void Timer::Tick() {
    Seconds -= FrameTime();
    if (Seconds > 0) return;
    bool isLastMinute = Minutes <= 0 && Hours <= 0;
    Seconds = isLastMinute ? 0 : Seconds + 60;
    if (!isLastMinute) --Minutes;
    if (Hours > 0 && Minutes < 0) {
        Minutes = 59;
        --Hours;
    }
    if (Days > 0 && Hours <= 0) {
        Hours = 24;
        --Days;
    }
    Minutes = std::max(Minutes, 0.0f);
    Hours = std::max(Hours, 0.0f);
    Days = std::max(Days, 0.0f);
    IsFinished = IsFinished || (Hours == 0 && Minutes == 0 && Days == 0 && isLastMinute);
}

std::string Timer::LargestUnits() const {
    int days = int(Days), hours = int(Hours), minutes = int(Minutes), seconds = int(Seconds);
    if (days > 0) return Text(days, "D ", hours, "H");
    if (hours > 0) return Text(hours, "H ", minutes, "M");
    if (minutes > 0) return Text(minutes, "M ", seconds, "S");
    return seconds > 0 ? Text(seconds, "S ") : "";
}

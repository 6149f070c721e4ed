// A countdown in days, hours, minutes and seconds, as the menu shows it.
#pragma once

#include <string>

class Timer {
public:
    Timer(float days, float hours, float minutes, float seconds)
        : Days(days), Hours(hours), Minutes(minutes), Seconds(seconds) {}
    explicit Timer(int seconds)  // split into hours, minutes and seconds
        : Timer(0, float(seconds / 3600), float(seconds / 60 % 60), float(seconds % 60)) {}

    float Days, Hours, Minutes, Seconds;
    bool IsFinished = false;

    void Tick();  // call once per frame

    // "2D 5H", "5H 3M", "42M 7S", "7S "; empty at the end.
    std::string LargestUnits() const;
};

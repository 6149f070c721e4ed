// A countdown in days, hours, minutes and seconds, as the menu shows it.
#pragma once

class Timer {
public:
    Timer(float days, float hours, float minutes, float seconds)
        : Days(days), Hours(hours), Minutes(minutes), Seconds(seconds) {}

    float Days, Hours, Minutes, Seconds;
    bool IsFinished = false;

    void Tick();  // once a frame
};

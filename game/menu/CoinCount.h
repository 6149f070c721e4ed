// Counts coins up within a second, in equal steps.
#pragma once

class CoinCount {
public:
    void Add(int gain, int from);  // starts at `from`, unless it is already counting
    bool Advance();                // true when there is a new number to show
    void Finish() { left = 0; }    // takes effect at the next step
    bool IsRunning() const { return timeLeft > 0; }
    int Shown() const { return shown; }

private:
    int shown = 0, left = 0, perStep = 0;
    float timeLeft = 0, untilNextStep = 0;  // seconds
};

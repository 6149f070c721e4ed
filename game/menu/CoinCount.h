// Counts coins up within a second, in equal steps.
#pragma once

class CoinCount {
public:
    void Add(int gain, int from);  // from what is shown, unless something is being counted already
    bool Advance();                // true whenever there is another number to show
    void Finish() { left = 0; }    // with the next step
    bool IsRunning() const { return timeLeft > 0; }
    int Shown() const { return shown; }

private:
    int shown = 0, left = 0, perStep = 0;
    float timeLeft = 0, untilNextStep = 0;  // seconds
};

// The way to the loudspeakers. Without an open device the game is silent and loses no time on
// sounds; all else about them stays the same.
#pragma once

class Mixer;

class SoundDevice {
public:
    static bool Open();         // where there is no sound card, one that plays to nobody
    static void OpenNowhere();  // nobody fetches what sounds but the caller, for tests
    static void Close();
    static void Pause(bool isPaused);  // while the game is minimised
    static Mixer* Output();            // null while no device is open
};

// The audio output. Without an open device the game is silent and spends no time on synthesis;
// otherwise sounds behave the same.
#pragma once

class Mixer;

class SoundDevice {
public:
    static bool Open();         // without a sound card, opens a silent dummy device
    static void OpenOffline();  // for tests: the caller fetches the output itself
    static void Close();
    static void Pause(bool isPaused);  // while the game is minimised
    static Mixer* Output();            // null while no device is open
};

// Records the sounds played, for tests; works with or without a sound device.
#pragma once

#include <deque>
#include <string>

class SoundLog {
public:
    struct Entry {
        std::string name;
        double time = 0;  // UnscaledTime() of the call
        float volume = 1, delay = 0;
    };

    static const std::deque<Entry>& Entries();  // the latest ones, oldest first
    static int Count(const std::string& name);  // since the start or the last Clear
    static void Clear();

private:
    friend class Sound;
    static void Add(Entry entry);
};

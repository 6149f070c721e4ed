// A looping sound that several objects share, such as the steps of all enemies of one kind. It
// plays as long as any of them holds it. Keep what OneTimeSound returns in a field:
//     walking = OneTimeSound::PlaySingleSound_Looped("Yeti_Move");
//     walking = {};  // or let it go with the component
#pragma once

#include <string>
#include <utility>

class SoundLoop {
public:
    SoundLoop() = default;
    SoundLoop(SoundLoop&& other) noexcept { *this = std::move(other); }
    SoundLoop& operator=(SoundLoop&& other) noexcept;
    ~SoundLoop() { Release(); }

    void Release();
    explicit operator bool() const { return !name.empty(); }

private:
    friend class OneTimeSound;
    std::string name;
    int generation = 0;  // all loops of earlier generations have been stopped
};

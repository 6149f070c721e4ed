// Plays one main sound at a time, and any number of one-shots besides.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/sound/Sound.h"

class AudioSource : public Component {
public:
    std::string clip;  // a sound's name
    float volume = 1;  // may be changed while it plays

    void Play();
    void Stop();
    bool IsPlaying() const { return bool(playing); }
    void PlayOnce(const std::string& name, float relativeVolume = 1);

protected:
    void OnLateFrame() override;
    void OnDisable() override;

private:
    SoundHandle playing;
};

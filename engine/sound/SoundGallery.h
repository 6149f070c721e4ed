// Plays all sounds one after the other and shows their names. A tap or the space bar skips to the
// next, R repeats, M plays the next piece of music, L its next level.
#pragma once

#include "engine/Component.h"
#include "engine/sound/Sound.h"

class SoundGallery : public Component {
private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void PlaySound();
    void PlayMusic();

    Ref<class Label> label;
    std::vector<std::string> sounds, themes;
    size_t sound = 0, theme = 0;
    int level = 1;
    SoundHandle playing;
    float left = 0;  // seconds until the next one
};

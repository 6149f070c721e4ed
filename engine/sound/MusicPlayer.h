// Plays the themes of content/music while it is enabled, as loud as the AudioSource beside it.
#pragma once

#include <memory>
#include <string>

#include "engine/Component.h"

class ScoreWriter;

struct MusicRequest {
    std::string theme;
    int level = 1;             // how much happens in the music
    float waitTime = 0;        // seconds before the change
    bool isNow = false;        // otherwise the change comes with the next bar
    std::string stinger = "";  // a sound played at the change
};

class MusicPlayer : public Component {
public:
    MusicPlayer();
    ~MusicPlayer() override;

    // The latest request counts. Asking for the theme that plays changes its level only.
    void Queue(const MusicRequest& request);
    const MusicRequest& Latest() const { return latest; }

protected:
    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override;

private:
    void Begin();
    void TellWhetherPlaying(bool isPlaying) const;

    MusicRequest latest;
    std::unique_ptr<ScoreWriter> writer;  // while a theme is being prepared
    float volume = -1;                    // as last told to the mixer
};

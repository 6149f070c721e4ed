// Plays the themes of content/music while enabled, at the volume of the AudioSource on the same
// object.
#pragma once

#include <memory>
#include <string>

#include "engine/Component.h"

class ScoreWriter;

struct MusicRequest {
    std::string theme;
    int level = 1;             // how busy the music is
    float waitTime = 0;        // seconds before the change
    bool isNow = false;        // otherwise the change happens at the next bar
    std::string stinger = "";  // a sound played at the change
};

class MusicPlayer : public Component {
public:
    MusicPlayer();
    ~MusicPlayer() override;

    // Only the latest request counts. Requesting the theme that is playing just changes its level.
    void Queue(const MusicRequest& request);
    const MusicRequest& Latest() const { return latest; }

protected:
    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override;

private:
    void Begin();
    void SendPlayState(bool isPlaying) const;

    MusicRequest latest;
    std::unique_ptr<ScoreWriter> writer;  // while a theme is being prepared
    float volume = -1;                    // as last sent to the mixer; -1 if it must be sent again
};

// Plays the music inside the mixer, and handles the transitions between pieces.
#pragma once

#include <memory>
#include <vector>

#include "engine/Random.h"
#include "engine/sound/MusicScore.h"

struct MusicCommand {
    enum Kind { Play, Volume, Pause, Continue } kind = Play;
    float volume = 1;

    std::shared_ptr<const MusicScore> score = nullptr;  // from here on, only for Play
    int level = 1;
    float wait = 0;      // seconds before the change may happen
    bool isNow = false;  // otherwise at the next bar
    std::shared_ptr<const Samples> stinger = nullptr;
};

class MusicSequencer {
public:
    void Execute(MusicCommand& command);
    void Render(float* stereo, float* reverb, int frames);

private:
    struct Piece {
        std::shared_ptr<const MusicScore> score;
        int number = 0;
        int level = 1;
        uint32_t position = 0;
        size_t nextNote = 0;
        float volume = 1;
        bool isFadingOut = false;
        std::vector<float> trackVolumes;
    };
    struct Note {
        std::shared_ptr<const Samples> samples;
        int piece = 0;  // its number; 0 for a stinger
        uint32_t track = 0;
        int delay = 0;
        double position = 0;
        float speed = 1, strength = 1;
        int64_t held = 0;  // frames until it is released
        float release = 0.3f, fade = 1;
        float left = 0, right = 0;
        bool isOver = false;
    };

    void BeginNext();
    int FramesToBar() const;
    void RenderChunk(float* stereo, float* reverb, int frames);
    void StartNotes(Piece& piece, int frames);
    void AddNote(Note& note, float* stereo, float* reverb, int frames);
    Piece* FindPiece(int number);

    std::vector<Piece> pieces;  // the last one is playing; those before it are fading out
    std::vector<Note> notes;
    MusicCommand next;
    bool hasNext = false;
    int latestNumber = 0;
    float volume = 1, currentVolume = 0;  // the requested one, and the current one on its way there
    bool isPaused = false;
    Random soundRandom{1};
};

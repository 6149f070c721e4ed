// Plays the music inside the mixer, and leads from one piece into the next.
#pragma once

#include <memory>
#include <vector>

#include "engine/Random.h"
#include "engine/sound/MusicScore.h"

struct BandOrder {
    enum Kind { Play, Volume, Pause, GoOn } kind = Play;
    float volume = 1;

    std::shared_ptr<const MusicScore> score = nullptr;  // the rest is for Play
    int level = 1;
    float wait = 0;      // seconds before the change is looked for
    bool isNow = false;  // otherwise with the next bar
    std::shared_ptr<const Samples> stinger = nullptr;
};

class Band {
public:
    void Obey(BandOrder& order);
    void Render(float* stereo, float* hall, int frames);

private:
    struct Piece {
        std::shared_ptr<const MusicScore> score;
        int number = 0;
        int level = 1;
        uint32_t position = 0;
        size_t nextNote = 0;
        float volume = 1;
        bool isLeaving = false;
        std::vector<float> trackVolumes;
    };
    struct Note {
        std::shared_ptr<const Samples> samples;
        int piece = 0;  // its number; 0 for a stinger
        uint32_t track = 0;
        int delay = 0;
        double position = 0;
        float speed = 1, strength = 1;
        int64_t held = 0;  // frames until it is let go
        float release = 0.3f, fade = 1;
        float left = 0, right = 0;
        bool isOver = false;
    };

    void BeginNext();
    int FramesToBar() const;
    void RenderPart(float* stereo, float* hall, int frames);
    void StartNotes(Piece& piece, int frames);
    void AddNote(Note& note, float* stereo, float* hall, int frames);
    Piece* FindPiece(int number);

    std::vector<Piece> pieces;  // the last one plays, those before it are leaving
    std::vector<Note> notes;
    BandOrder next;
    bool hasNext = false;
    int latestNumber = 0;
    float volume = 1, heard = 0;  // what was asked for, and what it has come to
    bool isPaused = false;
    Random taste{1};
};

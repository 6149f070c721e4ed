// A piece of music, as written in the files of content/music.
//
// Notes are steps of the scale, counted from the bar's chord: "1 . 3 5" is its root, a rest, its
// third and its fifth. The notes between two "|" share a bar evenly. Notation:
//     ~ holds the note    1+3+5 together    8 12 higher    1, an octave lower    4# a semitone up
//     5! accented    5? only sometimes    x X o a drum: a normal, strong and soft stroke
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Content.h"
#include "engine/sound/MusicScore.h"

struct MusicLine {
    std::string instrument;  // a sound of content/sounds
    int level = 1, lastLevel = 99;
    float volume = 0;  // decibels
    float pan = 0;     // -1 left to 1 right
    float room = 0.3f;
    float release = 0.3f;  // seconds that a released note takes to fade out
    int octave = 0;
    bool isFree = false;                      // steps count from the key, not from the chord
    std::map<std::string, std::string> bars;  // by the name of the part
};

struct MusicTheme {
    std::string like;                         // a theme that provides all values not given here
    std::map<std::string, std::string> swap;  // replaces instruments of that theme with others
    float tempo = 100;                        // beats per minute
    int beats = 4;                            // in a bar
    float swing = 0;  // 0 to 0.3: how late the second half of each beat comes
    int key = 57;     // the first step of the scale, in semitones; 57 is the A below middle C
    std::vector<int> scale{0, 2, 3, 5, 7, 8, 10};
    std::map<std::string, std::string> parts;  // the chord of each bar: "1 6 3 7"
    std::string order;                         // the sequence of parts: "A A B A"
    std::vector<MusicLine> lines;
};

// Converts a theme into notes, then synthesises its sounds one at a time, so that no frame has to
// wait for all of them.
class ScoreWriter {
public:
    explicit ScoreWriter(const std::string& name);
    bool Continue();  // synthesises the next sound; true once the score can be played
    std::shared_ptr<const MusicScore> Score() const { return score; }
    const std::vector<std::string>& Errors() const { return reader.errors; }

private:
    struct Tone {
        std::string instrument;
        int pitch;  // 0 for a drum
        bool operator==(const Tone&) const = default;
    };

    void Read(const std::string& name, int depth = 0);
    void WriteBar(const std::string& steps, const MusicLine& line, int chord, uint32_t start);
    void WriteStep(std::string_view step, const MusicLine& line, int chord, uint32_t start,
                   uint32_t length);
    void WriteNote(std::string_view note, const MusicLine& line, int chord, MusicNote entry);
    uint32_t Swing(uint32_t time) const;

    MusicTheme theme;
    ContentReader reader;
    std::shared_ptr<MusicScore> score;
    std::vector<Tone> tones;  // one for each of the score's sounds
};

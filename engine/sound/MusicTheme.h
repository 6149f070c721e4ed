// A piece of music as the files in content/music write it down.
//
// Notes are steps of the scale, counted from the bar's chord: "1 . 3 5" is its lowest note, a rest,
// its third and its fifth. What stands between two "|" shares a bar evenly. More about a note:
//     ~ goes on    1+3+5 together    8 12 higher    1, an octave lower    4# half a step up
//     5! strong    5? only sometimes    x X o a drum, a strong and a soft stroke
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
    float release = 0.3f;  // seconds that a note takes to end
    int octave = 0;
    bool isFree = false;                      // counts from the key and not from the chord
    std::map<std::string, std::string> bars;  // by the part that they belong to
};

struct MusicTheme {
    std::string like;                         // a theme whose values hold where none are given
    std::map<std::string, std::string> swap;  // its instruments, and what plays their lines here
    float tempo = 100;                        // beats a minute
    int beats = 4;                            // in a bar
    float swing = 0;  // 0 to 0.3: how late the second half of each beat comes
    int key = 57;     // the first step of the scale; 57 is A below middle C, each half step 1
    std::vector<int> scale{0, 2, 3, 5, 7, 8, 10};
    std::map<std::string, std::string> parts;  // the chord of each bar: "1 6 3 7"
    std::string order;                         // of the parts: "A A B A"
    std::vector<MusicLine> lines;
};

// Writes a theme out into notes. Its sounds are made one a call of GoOn, so that no frame waits for
// all of them.
class ScoreWriter {
public:
    explicit ScoreWriter(const std::string& name);
    bool GoOn();  // true once the score can be played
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
    void WriteNote(std::string_view note, const MusicLine& line, int chord, MusicNote written);
    uint32_t Swing(uint32_t time) const;

    MusicTheme theme;
    ContentReader reader;
    std::shared_ptr<MusicScore> score;
    std::vector<Tone> tones;  // of the score's sounds
};

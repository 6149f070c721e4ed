// Mixes all sounds. The game sends commands, and the sound device fetches the result from its own
// thread; commands are queued, so that neither has to wait for the other.
#pragma once

#include <memory>
#include <mutex>
#include <vector>

#include "engine/sound/MusicSequencer.h"
#include "engine/sound/Reverb.h"
#include "engine/sound/Synthesis.h"

struct VoiceCommand {
    enum Kind { Start, Change, Stop } kind = Start;
    int voice = 0;  // the game's number for it
    float left = 0, right = 0, speed = 1;

    std::shared_ptr<const Samples> samples = nullptr;  // from here to `room`, only for Start
    bool isLoop = false;
    float delay = 0, startTime = 0;  // seconds
    float room = 0;                  // how much goes to the reverb

    float fade = 0;  // seconds, only for Stop
};

class Mixer {
public:
    void Send(VoiceCommand command);
    void Send(MusicCommand command);

    void Render(float* stereo, int frames);

private:
    struct Voice {
        VoiceCommand command;  // with the latest changes
        double position = 0;
        int64_t start = 0;
        float left = 0, right = 0;  // current volumes, on their way to those of the command
        float fade = 1, fadeStep = 0;
        bool isOver = false;
    };

    void RunCommands();
    void Execute(VoiceCommand& command);
    void MakeRoom();
    void RenderChunk(float* stereo, int frames);
    void AddVoice(Voice& voice, float* stereo, int frames);
    void Limit(float* stereo, int frames);

    std::mutex mutex;  // held only while commands are added to the queue or taken out
    std::vector<VoiceCommand> voiceQueue, voiceBatch;
    std::vector<MusicCommand> musicQueue, musicBatch;

    std::vector<Voice> voices;
    MusicSequencer music;
    Reverb reverb;
    std::vector<float> toReverb;
    int64_t clock = 0;  // samples since the start
    float limiterGain = 1;
};

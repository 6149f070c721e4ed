#include "engine/sound/Mixer.h"

#include <algorithm>
#include <cmath>

static constexpr int ChunkFrames = 256;
static constexpr size_t MaxVoices = 48;

void Mixer::Send(VoiceCommand command) {
    std::lock_guard lock(mutex);
    voiceQueue.push_back(std::move(command));
}

void Mixer::Send(MusicCommand command) {
    std::lock_guard lock(mutex);
    musicQueue.push_back(std::move(command));
}

void Mixer::RunCommands() {
    {
        std::lock_guard lock(mutex);
        voiceBatch.swap(voiceQueue);
        musicBatch.swap(musicQueue);
    }
    for (VoiceCommand& command : voiceBatch) Execute(command);
    for (MusicCommand& command : musicBatch) music.Execute(command);
    voiceBatch.clear();
    musicBatch.clear();
}

void Mixer::Execute(VoiceCommand& command) {
    if (command.kind == VoiceCommand::Start) {
        if (voices.size() >= MaxVoices) MakeRoom();
        Voice voice;
        voice.position = double(command.startTime) * SampleRate;
        voice.start = clock + std::lround(command.delay * SampleRate);
        bool isWithinWave = command.isLoop || command.startTime > 0;  // clicks unless faded in
        voice.left = isWithinWave ? 0 : command.left;
        voice.right = isWithinWave ? 0 : command.right;
        voice.command = std::move(command);
        voices.push_back(std::move(voice));
        return;
    }
    for (Voice& voice : voices) {
        if (voice.command.voice != command.voice) continue;
        if (command.kind == VoiceCommand::Stop) {
            voice.fadeStep = 1 / (std::max(command.fade, 0.005f) * SampleRate);
            voice.isOver = voice.start > clock;
            continue;
        }
        voice.command.left = command.left;
        voice.command.right = command.right;
        voice.command.speed = command.speed;
    }
}

// Drops the quietest voice. Loops are kept if possible: whatever started them relies on them.
void Mixer::MakeRoom() {
    auto worth = [](const Voice& voice) {
        return (voice.left + voice.right) * voice.fade + (voice.command.isLoop ? 10.0f : 0.0f);
    };
    voices.erase(std::ranges::min_element(voices, {}, worth));
}

void Mixer::Render(float* stereo, int frames) {
    RunCommands();
    while (frames > 0) {
        int chunk = std::min(frames, ChunkFrames);
        RenderChunk(stereo, chunk);
        stereo += 2 * chunk;
        frames -= chunk;
    }
}

void Mixer::RenderChunk(float* stereo, int frames) {
    std::fill(stereo, stereo + 2 * frames, 0.0f);
    toReverb.assign(size_t(frames), 0.0f);
    for (Voice& voice : voices) AddVoice(voice, stereo, frames);
    std::erase_if(voices, [](const Voice& voice) { return voice.isOver; });
    music.Render(stereo, toReverb.data(), frames);
    reverb.Add(toReverb.data(), stereo, frames);
    Limit(stereo, frames);
    clock += frames;
}

void Mixer::AddVoice(Voice& voice, float* stereo, int frames) {
    if (voice.start >= clock + frames) return;
    const Samples& samples = *voice.command.samples;
    int first = int(std::max<int64_t>(voice.start - clock, 0));
    // Volume changes are spread over all frames of this call, so that they don't click.
    float leftStep = (voice.command.left - voice.left) / float(frames - first);
    float rightStep = (voice.command.right - voice.right) / float(frames - first);
    double length = double(samples.size());
    for (int i = first; i < frames; ++i) {
        if (voice.position >= length) {
            if (!voice.command.isLoop) break;
            voice.position = std::fmod(voice.position, length);
        }
        size_t at = size_t(voice.position);
        float here = samples[at];
        float next = at + 1 < samples.size() ? samples[at + 1]
                     : voice.command.isLoop  ? samples[0]
                                             : 0;
        float sample = here + float(voice.position - double(at)) * (next - here);
        sample *= voice.fade / 32768;
        stereo[2 * i] += sample * voice.left;
        stereo[2 * i + 1] += sample * voice.right;
        toReverb[size_t(i)] += sample * (voice.left + voice.right) * voice.command.room / 2;
        voice.left += leftStep;
        voice.right += rightStep;
        voice.fade = std::max(voice.fade - voice.fadeStep, 0.0f);
        voice.position += voice.command.speed;
    }
    voice.left = voice.command.left;
    voice.right = voice.command.right;
    voice.isOver = voice.fade <= 0 || (!voice.command.isLoop && voice.position >= length);
}

// Many loud sounds at once lower the overall volume instead of clipping.
void Mixer::Limit(float* stereo, int frames) {
    constexpr float Ceiling = 0.95f, Recovery = 0.0005f, Strength = 1.4f;
    for (int i = 0; i < frames; ++i) {
        stereo[2 * i] *= Strength;
        stereo[2 * i + 1] *= Strength;
        float peak = std::max(std::fabs(stereo[2 * i]), std::fabs(stereo[2 * i + 1]));
        float wanted = peak > Ceiling ? Ceiling / peak : 1;
        limiterGain =
            wanted < limiterGain ? wanted : limiterGain + (wanted - limiterGain) * Recovery;
        stereo[2 * i] *= limiterGain;
        stereo[2 * i + 1] *= limiterGain;
    }
}

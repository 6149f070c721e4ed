#include "engine/sound/Mixer.h"

#include <algorithm>
#include <cmath>

static constexpr int PartFrames = 256;
static constexpr size_t MaxVoices = 48;

void Mixer::Give(VoiceCommand order) {
    std::lock_guard lock(mutex);
    waiting.push_back(std::move(order));
}

void Mixer::Give(BandCommand order) {
    std::lock_guard lock(mutex);
    waitingForBand.push_back(std::move(order));
}

void Mixer::RunCommands() {
    {
        std::lock_guard lock(mutex);
        taken.swap(waiting);
        takenForBand.swap(waitingForBand);
    }
    for (VoiceCommand& order : taken) Execute(order);
    for (BandCommand& order : takenForBand) band.Execute(order);
    taken.clear();
    takenForBand.clear();
}

void Mixer::Execute(VoiceCommand& order) {
    if (order.kind == VoiceCommand::Start) {
        if (voices.size() >= MaxVoices) MakeRoom();
        Voice voice;
        voice.position = double(order.startTime) * SampleRate;
        voice.start = clock + std::lround(order.delay * SampleRate);
        bool isWithinWave = order.isLoop || order.startTime > 0;  // so it must fade in
        voice.left = isWithinWave ? 0 : order.left;
        voice.right = isWithinWave ? 0 : order.right;
        voice.order = std::move(order);
        voices.push_back(std::move(voice));
        return;
    }
    for (Voice& voice : voices) {
        if (voice.order.voice != order.voice) continue;
        if (order.kind == VoiceCommand::Stop) {
            voice.fadeStep = 1 / (std::max(order.fade, 0.005f) * SampleRate);
            voice.isOver = voice.start > clock;
            continue;
        }
        voice.order.left = order.left;
        voice.order.right = order.right;
        voice.order.speed = order.speed;
    }
}

// Drops the quietest voice. Loops are kept if possible: whatever started them relies on them.
void Mixer::MakeRoom() {
    auto worth = [](const Voice& voice) {
        return (voice.left + voice.right) * voice.fade + (voice.order.isLoop ? 10.0f : 0.0f);
    };
    voices.erase(std::ranges::min_element(voices, {}, worth));
}

void Mixer::Render(float* stereo, int frames) {
    RunCommands();
    while (frames > 0) {
        int part = std::min(frames, PartFrames);
        RenderPart(stereo, part);
        stereo += 2 * part;
        frames -= part;
    }
}

void Mixer::RenderPart(float* stereo, int frames) {
    std::fill(stereo, stereo + 2 * frames, 0.0f);
    toReverb.assign(size_t(frames), 0.0f);
    for (Voice& voice : voices) AddVoice(voice, stereo, frames);
    std::erase_if(voices, [](const Voice& voice) { return voice.isOver; });
    band.Render(stereo, toReverb.data(), frames);
    reverb.Add(toReverb.data(), stereo, frames);
    Limit(stereo, frames);
    clock += frames;
}

void Mixer::AddVoice(Voice& voice, float* stereo, int frames) {
    if (voice.start >= clock + frames) return;
    const Samples& samples = *voice.order.samples;
    int first = int(std::max<int64_t>(voice.start - clock, 0));
    // Volume changes are spread over one part, so that they don't click.
    float leftStep = (voice.order.left - voice.left) / float(frames - first);
    float rightStep = (voice.order.right - voice.right) / float(frames - first);
    double length = double(samples.size());
    for (int i = first; i < frames; ++i) {
        if (voice.position >= length) {
            if (!voice.order.isLoop) break;
            voice.position = std::fmod(voice.position, length);
        }
        size_t at = size_t(voice.position);
        float here = samples[at];
        float next = at + 1 < samples.size() ? samples[at + 1]
                     : voice.order.isLoop    ? samples[0]
                                             : 0;
        float sample = here + float(voice.position - double(at)) * (next - here);
        sample *= voice.fade / 32768;
        stereo[2 * i] += sample * voice.left;
        stereo[2 * i + 1] += sample * voice.right;
        toReverb[size_t(i)] += sample * (voice.left + voice.right) * voice.order.room / 2;
        voice.left += leftStep;
        voice.right += rightStep;
        voice.fade = std::max(voice.fade - voice.fadeStep, 0.0f);
        voice.position += voice.order.speed;
    }
    voice.left = voice.order.left;
    voice.right = voice.order.right;
    voice.isOver = voice.fade <= 0 || (!voice.order.isLoop && voice.position >= length);
}

// Many loud sounds at once lower the overall volume instead of clipping.
void Mixer::Limit(float* stereo, int frames) {
    constexpr float Most = 0.95f, Recovery = 0.0005f, Strength = 1.4f;
    for (int i = 0; i < frames; ++i) {
        stereo[2 * i] *= Strength;
        stereo[2 * i + 1] *= Strength;
        float peak = std::max(std::fabs(stereo[2 * i]), std::fabs(stereo[2 * i + 1]));
        float wanted = peak > Most ? Most / peak : 1;
        limit = wanted < limit ? wanted : limit + (wanted - limit) * Recovery;
        stereo[2 * i] *= limit;
        stereo[2 * i + 1] *= limit;
    }
}

#include "engine/sound/Synthesis.h"

#include <cmath>

#include "engine/Random.h"
#include "engine/sound/SoundItem.h"

static constexpr float TwoPi = 6.2831853f;
static constexpr float CommonLoudness = 0.1f;

// Returns noise that depends only on index and seed, so that it can be repeated exactly.
static float NoiseAt(uint32_t index, uint32_t seed) {
    uint32_t x = index * 0x9E3779B1u ^ seed;
    x = (x ^ x >> 16) * 0x85EBCA6Bu;
    x = (x ^ x >> 13) * 0xC2B2AE35u;
    return float(int32_t(x ^ x >> 16)) / 2147483648.0f;
}

// Rounds off the jump of a saw or square wave at phase 0; without this, high notes sound harsh.
static float SoftenJump(float phase, float step) {
    if (phase < step) {
        phase /= step;
        return phase + phase - phase * phase - 1;
    }
    if (phase <= 1 - step) return 0;
    phase = (phase - 1) / step;
    return phase * phase + phase + phase + 1;
}

static float Wrap(float phase) {  // for phases at most one turn off
    return phase >= 1 ? phase - 1 : phase < 0 ? phase + 1 : phase;
}

namespace {
// Synthesises one voice. Pitch, filter and volume are updated only every few samples, so that a
// sound takes a fraction of a frame.
class VoiceSynthesis {
public:
    // In a loop of `round` samples, a voice that never fades continues seamlessly: all its
    // oscillators make whole turns in a round.
    VoiceSynthesis(const SoundVoice& voice, uint32_t round, uint32_t seed)
        : voice(voice), seed(seed), isSteady(round > 0 && voice.decay == 0), round(round) {
        count = isSteady ? round * 2 : uint32_t(voice.length * SampleRate);
        if (!isSteady) return;
        auto fit = [&](float& rate) {
            float turns = std::max(std::round(rate * float(round) / SampleRate), 1.0f);
            rate = turns * SampleRate / float(round);
        };
        fit(this->voice.pitch);
        this->voice.pitchTo = 0;
        this->voice.filterTo = 0;
        fit(this->voice.vibratoRate);
        fit(this->voice.tremoloRate);
        float bellPitch = this->voice.pitch * voice.bellRatio;
        fit(bellPitch);
        this->voice.bellRatio = bellPitch / this->voice.pitch;
    }

    void AddTo(std::vector<float>& sound, size_t at) {
        amplitude = AmplitudeAt(0);
        for (uint32_t i = 0; i < count && at + i < sound.size(); ++i) {
            if (i % ControlStep == 0) Control(i);
            sound[at + i] += Shape(Next(i)) * amplitude;
            amplitude += amplitudeStep;
        }
    }

private:
    static constexpr uint32_t ControlStep = 16;

    float AmplitudeAt(uint32_t i) const {
        float time = float(i) / SampleRate, fade = 1;
        if (!isSteady) {
            float after = time - voice.attack - voice.hold;
            if (time < voice.attack)
                fade = time / voice.attack;
            else if (after > 0)
                fade = std::exp(-voice.decay * after);
            float ending = std::min(0.02f * SampleRate, float(count) / 4);
            fade *= std::clamp((float(count) - float(i)) / ending, 0.0f, 1.0f);
        }
        float shake = 0.5f + 0.5f * std::sin(TwoPi * voice.tremoloRate * time);
        return voice.gain * fade * (1 - voice.tremolo * shake);
    }

    void Control(uint32_t i) {
        float time = float(i) / SampleRate, progress = float(i) / float(count);
        float pitch = voice.pitch;
        if (voice.pitchTo > 0)
            pitch *= std::pow(voice.pitchTo / voice.pitch, std::pow(progress, voice.bend));
        if (voice.vibrato > 0)
            pitch *= 1 + voice.vibrato * std::sin(TwoPi * voice.vibratoRate * time);
        step = pitch / SampleRate;
        bell = voice.bell * std::exp(-voice.bellDecay * time) / TwoPi;
        amplitudeStep = (AmplitudeAt(i + ControlStep) - amplitude) / ControlStep;

        float filter = voice.filter;
        if (voice.filterTo > 0) filter *= std::pow(voice.filterTo / voice.filter, progress);
        cutoff = std::tan(TwoPi / 2 * std::clamp(filter, 20.0f, 20000.0f) / SampleRate);
        damping = 1.42f * (1 - std::min(voice.ring, 0.97f));
        normaliser = 1 / (1 + cutoff * (cutoff + damping));
        if (voice.lowCut > 0) lowCut = 1 - std::exp(-TwoPi * voice.lowCut / SampleRate);
    }

    float Next(uint32_t i) {
        if (voice.wave == Waveform::Noise) return NoiseAt(isSteady ? i % round : i, seed);
        phase = Wrap(phase + step);
        float at = phase;
        if (voice.bell > 0) {
            bellPhase = Wrap(bellPhase + step * voice.bellRatio);
            at = Wrap(phase + bell * std::sin(TwoPi * bellPhase));
        }
        switch (voice.wave) {
            case Waveform::Triangle:
                return 4 * std::fabs(at - 0.5f) - 1;
            case Waveform::Saw:
                return 2 * at - 1 - SoftenJump(at, step);
            case Waveform::Square:
                return (at < voice.duty ? 1.0f : -1.0f) + SoftenJump(at, step) -
                       SoftenJump(Wrap(at + 1 - voice.duty), step) - (2 * voice.duty - 1);
            default:
                return std::sin(TwoPi * at);
        }
    }

    float Shape(float sample) {
        float high = (sample - (cutoff + damping) * band - low) * normaliser;
        float middle = cutoff * high + band;
        band = middle + cutoff * high;
        sample = cutoff * middle + low;
        low = sample + cutoff * middle;
        if (voice.lowCut > 0) {
            removed += lowCut * (sample - removed);
            sample -= removed;
        }
        return voice.drive > 0 ? std::tanh(sample * (1 + voice.drive)) : sample;
    }

    SoundVoice voice;
    uint32_t seed, count;
    bool isSteady;
    uint32_t round;
    float phase = 0, bellPhase = 0, step = 0, bell = 0;
    float amplitude = 0, amplitudeStep = 0;
    float cutoff = 0, damping = 1, normaliser = 1, low = 0, band = 0;
    float lowCut = 0, removed = 0;
};
}  // namespace

static std::vector<float> AddVoices(const SoundItem& item, int variant) {
    uint32_t round = uint32_t(item.loop * SampleRate);
    std::vector<float> sound(round > 0 ? round * 2 : size_t(item.Duration() * SampleRate));
    Random soundRandom(uint64_t(variant) + 1);
    uint32_t seed = 1;
    for (SoundVoice voice : item.voices) {
        seed += 7919;
        if (variant > 0) {
            voice.pitch *= soundRandom.Range(0.97f, 1.03f);
            voice.pitchTo *= soundRandom.Range(0.94f, 1.06f);
            voice.decay *= soundRandom.Range(0.85f, 1.2f);
            voice.gain *= soundRandom.Range(0.8f, 1.2f);
        }
        size_t start = size_t(voice.start * SampleRate);
        VoiceSynthesis(voice, round, seed + uint32_t(variant)).AddTo(sound, start);
        bool isSteady = round > 0 && voice.decay == 0;
        if (round > 0 && !isSteady)
            VoiceSynthesis(voice, round, seed + uint32_t(variant)).AddTo(sound, start + round);
    }
    // Keeps the second round of a loop, which includes what is still ringing from the first.
    if (round > 0) sound.erase(sound.begin(), sound.begin() + round);
    return sound;
}

// Centres the wave around zero; otherwise it would click at each start and end.
static void Centre(std::vector<float>& sound, bool isLoop) {
    if (isLoop) {
        double sum = 0;
        for (float sample : sound) sum += sample;
        for (float& sample : sound) sample -= float(sum / double(sound.size()));
        return;
    }
    constexpr float Follow = TwoPi * 18 / SampleRate;
    constexpr size_t Ending = SampleRate / 200;
    float centre = 0;
    for (size_t i = 0; i < sound.size(); ++i) {
        centre += Follow * (sound[i] - centre);
        sound[i] = (sound[i] - centre) * std::min(1.0f, float(sound.size() - 1 - i) / Ending);
    }
}

float Loudness(const std::vector<float>& samples) {
    constexpr size_t BlockSize = SampleRate / 50, BlockCount = 5;  // together a tenth of a second
    float low = 0, middle = 0;
    double sum = 0, maxEnergy = 0;
    std::vector<double> blocks;
    for (size_t i = 0; i < samples.size(); ++i) {
        low += 0.03f * (samples[i] - low);        // ears are less sensitive below 200 Hz
        middle += 0.25f * (samples[i] - middle);  // and more sensitive above 2000 Hz
        float weighted = samples[i] - 0.5f * low + 0.6f * (samples[i] - middle);
        sum += weighted * weighted;
        if ((i + 1) % BlockSize && i + 1 < samples.size()) continue;
        blocks.push_back(sum);
        sum = 0;
    }
    for (size_t i = 0; i < blocks.size(); ++i) {
        double energy = 0;
        for (size_t j = i; j < std::min(i + BlockCount, blocks.size()); ++j) energy += blocks[j];
        maxEnergy = std::max(maxEnergy, energy);
    }
    return float(std::sqrt(maxEnergy / double(BlockSize * BlockCount)));
}

// Leaves quiet samples unchanged and compresses loud ones to stay below 1.
static float Soften(float sample) {
    constexpr float Knee = 0.55f, Headroom = 0.4f;
    float over = std::fabs(sample) - Knee;
    return over <= 0 ? sample : std::copysign(Knee + Headroom * std::tanh(over / Headroom), sample);
}

std::shared_ptr<const Samples> Synthesise(const SoundItem& item, int variant) {
    std::vector<float> sound = AddVoices(item, variant);
    Centre(sound, item.loop > 0);
    float peak = 1e-6f;
    for (float sample : sound) peak = std::max(peak, std::fabs(sample));
    float gain = CommonLoudness / std::max(Loudness(sound), 1e-6f);
    gain = std::min(gain, 1 / peak) * std::pow(10.0f, item.volume / 20);
    auto samples = std::make_shared<Samples>(sound.size());
    for (size_t i = 0; i < sound.size(); ++i)
        (*samples)[i] = int16_t(std::lround(Soften(sound[i] * gain) * 32767));
    return samples;
}

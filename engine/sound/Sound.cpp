#include "engine/sound/Sound.h"

#include <cmath>
#include <set>

#include "engine/sound/Mixer.h"
#include "engine/sound/SampleStore.h"
#include "engine/sound/SoundDevice.h"
#include "engine/sound/SoundLog.h"

namespace {
struct PlayingSound {
    int number = 0;
    std::shared_ptr<const SoundItem> item;
    SoundOptions options;
    double end = 0;  // in unscaled time
    bool isLoop = false;
    bool hadObject = false;
    // What the mixer was last sent. Sounds that ShouldSkip rejects are never sent.
    bool isInMixer = false;
    float left = 0, right = 0, speed = 1;
};

struct Start {
    double time = -1;
    float volume = 0;
};
}  // namespace

static std::vector<PlayingSound> playing;
static int latestNumber = 0;
static float globalVolume = 1;
static std::map<std::string, float> categoryVolumes, baseVolumes;
static std::set<std::string> missing;
static Ref<SceneObject> listener;
static std::unordered_map<std::string, Start> latestStarts;
static Random soundRandom{1};  // a separate one, so that sounds never affect gameplay

static PlayingSound* Find(int number) {
    auto found = std::ranges::find(playing, number, &PlayingSound::number);
    return found != playing.end() ? &*found : nullptr;
}

static float VolumeIn(const std::map<std::string, float>& volumes, const std::string& name) {
    auto found = volumes.find(name);
    return found != volumes.end() ? found->second : 1.0f;
}

SoundHandle::operator bool() const {
    return Find(number) != nullptr;
}

void SoundHandle::SetVolume(float volume) const {
    if (PlayingSound* sound = Find(number)) sound->options.volume = volume;
}

// Works out the volume of the left and right channels.
static void UpdateVolumes(PlayingSound& sound) {
    const SoundOptions& options = sound.options;
    float volume = options.volume * VolumeIn(baseVolumes, sound.item->name) *
                   VolumeIn(categoryVolumes, sound.item->category) * globalVolume;
    float pan = 0;
    if (options.position && listener) {
        constexpr float Reach = 16;  // at this distance the volume is halved
        Vector3 offset = *options.position - listener->Position();
        float distance = std::hypot(offset.x, offset.z) / Reach;
        volume /= 1 + distance * distance;
        pan = 0.7f * std::clamp(offset.x / Reach, -1.0f, 1.0f);
    }
    sound.left = volume * std::min(1 - pan, 1.0f);
    sound.right = volume * std::min(1 + pan, 1.0f);
}

static void SendStop(const PlayingSound& sound, float fade) {
    Mixer* mixer = SoundDevice::Output();
    if (mixer && sound.isInMixer)
        mixer->Send({.kind = VoiceCommand::Stop, .voice = sound.number, .fade = fade});
}

// Ten enemies hit at once would sound like a single hit, but ten times as loud.
static bool ShouldSkip(const PlayingSound& sound) {
    constexpr double Gap = 0.035;
    constexpr int MaxCopies = 5;
    if (sound.isLoop) return false;
    double start = UnscaledTime() + double(sound.options.delay);
    Start& latest = latestStarts[sound.item->name];
    bool isSame = std::fabs(start - latest.time) < Gap && sound.options.volume <= latest.volume;
    if (!isSame) latest = {start, sound.options.volume};
    auto isCopy = [&](const PlayingSound& other) {
        return other.isInMixer && other.item == sound.item;
    };
    return isSame || std::ranges::count_if(playing, isCopy) > MaxCopies;
}

static void SendStart(PlayingSound& sound) {
    const SoundItem& item = *sound.item;
    int variant = item.variants > 1 ? soundRandom.Range(0, item.variants) : 0;
    sound.speed = sound.options.pitch * (1 + soundRandom.Range(-item.spread, item.spread));
    UpdateVolumes(sound);
    Mixer* mixer = SoundDevice::Output();
    if (!mixer || ShouldSkip(sound)) return;
    sound.isInMixer = true;
    mixer->Send({.kind = VoiceCommand::Start,
                 .voice = sound.number,
                 .left = sound.left,
                 .right = sound.right,
                 .speed = sound.speed,
                 .samples = SampleStore::Get(item, variant),
                 .isLoop = sound.isLoop,
                 .delay = sound.options.delay,
                 .startTime = sound.options.startTime,
                 .room = item.room});
}

static void SendChange(PlayingSound& sound) {
    float left = sound.left, right = sound.right;
    UpdateVolumes(sound);
    Mixer* mixer = SoundDevice::Output();
    if (!mixer || !sound.isInMixer || (left == sound.left && right == sound.right)) return;
    mixer->Send({.kind = VoiceCommand::Change,
                 .voice = sound.number,
                 .left = sound.left,
                 .right = sound.right,
                 .speed = sound.speed});
}

template <class Which>
static void StopWhere(float fade, Which&& which) {
    std::erase_if(playing, [&](const PlayingSound& sound) {
        if (!which(sound)) return false;
        SendStop(sound, fade);
        return true;
    });
}

void SoundHandle::SetPitch(float pitch) const {
    PlayingSound* sound = Find(number);
    if (!sound || pitch <= 0) return;
    double now = UnscaledTime();
    sound->end = now + (sound->end - now) * double(sound->options.pitch / pitch);
    sound->speed *= pitch / sound->options.pitch;
    sound->options.pitch = pitch;
    sound->left = -1;  // forces an update to the mixer
}

void SoundHandle::Stop(float fade) const {
    StopWhere(fade, [&](const PlayingSound& sound) { return sound.number == number; });
}

SoundHandle Sound::Play(const std::string& name, const SoundOptions& options) {
    SoundHandle handle;
    std::shared_ptr<const SoundItem> item = SoundItems::Find(name);
    if (!item) {
        if (missing.insert(name).second) LogWarning("there is no sound \"", name, '"');
        return handle;
    }
    SoundLog::Add({name, UnscaledTime(), options.volume, options.delay});
    PlayingSound sound;
    sound.number = ++latestNumber;
    sound.item = item;
    sound.options = options;
    sound.options.pitch = std::max(options.pitch, 0.01f);
    sound.isLoop = item->loop > 0 && !options.isOnce;
    sound.hadObject = bool(options.on);
    if (sound.hadObject) sound.options.position = options.on->Position();
    float left = std::max(item->Duration() - options.startTime, 0.0f) / sound.options.pitch;
    if (sound.isLoop) left = item->lasts > 0 ? item->lasts : 1e9f;
    sound.end = UnscaledTime() + double(options.delay + left);
    SendStart(sound);
    playing.push_back(std::move(sound));
    handle.number = latestNumber;
    return handle;
}

SoundHandle Sound::Play(const std::string& name, float volume, float delay, float startTime) {
    SoundOptions options;
    options.volume = volume;
    options.delay = delay;
    options.startTime = startTime;
    return Play(name, options);
}

SoundHandle Sound::PlayOn(const std::string& name, SceneObject* object) {
    SoundOptions options;
    options.on = object;
    return Play(name, options);
}

void Sound::Stop(const std::string& name, float fade) {
    StopWhere(fade, [&](const PlayingSound& sound) { return sound.item->name == name; });
}

void Sound::StopAll(float fade) {
    StopWhere(fade, [](const PlayingSound&) { return true; });
}

bool Sound::IsPlaying(const std::string& name) {
    return std::ranges::any_of(playing, [&](auto& sound) { return sound.item->name == name; });
}

bool Sound::Exists(const std::string& name) {
    return SoundItems::Find(name) != nullptr;
}

void Sound::SetVolume(float volume) {
    globalVolume = volume;
}
float Sound::Volume() {
    return globalVolume;
}
void Sound::SetCategoryVolume(const std::string& category, float volume) {
    categoryVolumes[category] = volume;
}
float Sound::CategoryVolume(const std::string& category) {
    return VolumeIn(categoryVolumes, category);
}
void Sound::SetBaseVolume(const std::string& name, float volume) {
    baseVolumes[name] = volume;
}
void Sound::SetListener(SceneObject* object) {
    listener = object;
}

// Synthesises one more sound ahead of its first use.
static void PrepareOne() {
    static std::vector<std::string> names;
    static size_t next = 0;
    if (names.empty()) names = SoundItems::Names();
    if (next >= names.size()) return;
    auto item = SoundItems::Find(names[next++]);
    if (item && !item->category.empty() && item->category != "Music") SampleStore::Get(*item);
}

void Sound::Advance() {
    std::erase_if(playing, [](const PlayingSound& sound) {
        return !sound.isLoop && sound.end <= UnscaledTime();
    });
    StopWhere(0.2f, [](const PlayingSound& sound) {
        const Ref<SceneObject>& on = sound.options.on;
        bool isOrphaned = sound.hadObject && !(on && on->IsActive());
        return sound.isLoop && (isOrphaned || sound.end <= UnscaledTime());
    });
    for (PlayingSound& sound : playing) {
        if (sound.options.on) sound.options.position = sound.options.on->Position();
        SendChange(sound);
    }
    if (SoundDevice::Output() && FrameNumber() % 4 == 0) PrepareOne();
}

void Sound::Reset() {
    StopAll();
    missing.clear();
    latestStarts.clear();
    categoryVolumes.clear();
    baseVolumes.clear();
    globalVolume = 1;
    SoundLog::Clear();
}

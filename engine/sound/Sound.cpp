#include "engine/sound/Sound.h"

#include <cmath>
#include <set>

#include "engine/Clock.h"
#include "engine/sound/SoundItem.h"
#include "engine/sound/SoundLog.h"

namespace {
struct Playing {
    int number = 0;
    std::shared_ptr<const SoundItem> item;
    SoundOptions options;
    double end = 0;  // in unscaled time
    bool isLoop = false;
};
}  // namespace

static std::vector<Playing> playing;
static int latestNumber = 0;
static float globalVolume = 1;
static std::map<std::string, float> categoryVolumes, baseVolumes;
static std::set<std::string> missing;
static Ref<SceneObject> listener;

static Playing* Find(int number) {
    auto found = std::ranges::find(playing, number, &Playing::number);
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
    if (Playing* sound = Find(number)) sound->options.volume = volume;
}

void SoundHandle::SetPitch(float pitch) const {
    if (Playing* sound = Find(number)) sound->options.pitch = pitch;
}

void SoundHandle::Stop(float) const {
    std::erase_if(playing, [&](const Playing& sound) { return sound.number == number; });
}

SoundHandle Sound::Play(const std::string& name, const SoundOptions& options) {
    SoundHandle handle;
    std::shared_ptr<const SoundItem> item = SoundItems::Find(name);
    if (!item) {
        if (missing.insert(name).second) LogWarning("there is no sound \"", name, '"');
        return handle;
    }
    SoundLog::Add({name, UnscaledTime(), options.volume, options.delay});
    Playing sound{++latestNumber, item, options, 0, item->loop > 0};
    float left = std::max(item->Duration() - options.startTime, 0.0f);
    sound.end = UnscaledTime() + options.delay + left / std::max(options.pitch, 0.01f);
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

void Sound::Stop(const std::string& name, float) {
    std::erase_if(playing, [&](const Playing& sound) { return sound.item->name == name; });
}

void Sound::StopAll(float) {
    playing.clear();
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

void Sound::Advance() {
    std::erase_if(
        playing, [](const Playing& sound) { return !sound.isLoop && sound.end <= UnscaledTime(); });
}

void Sound::Reset() {
    playing.clear();
    missing.clear();
    categoryVolumes.clear();
    baseVolumes.clear();
    globalVolume = 1;
    SoundLog::Clear();
}

#include "engine/sound/SoundItem.h"

#include <cmath>

#include "engine/Content.h"

DESCRIBE_ENUM(Waveform, Sine, Triangle, Saw, Square, Noise)
DESCRIBE(SoundVoice, void, wave, start, length, pitch, pitchTo, bend, attack, hold, decay, gain,
         duty, filter, filterTo, ring, lowCut, drive, bell, bellRatio, bellDecay, vibrato,
         vibratoRate, tremolo, tremoloRate)
DESCRIBE(SoundItem, void, category, like, pitch, length, bright, volume, spread, variants, room,
         loop, lasts, voices)

float SoundItem::Duration() const {
    if (loop > 0) return loop;
    float end = 0;
    for (const SoundVoice& voice : voices) end = std::max(end, voice.start + voice.length);
    return end;
}

// Applies the pitch, length and brightness factors of `by` to one voice.
static void Change(SoundVoice& voice, const SoundItem& by) {
    voice.pitch *= by.pitch;
    voice.pitchTo *= by.pitch;
    voice.start *= by.length;
    voice.length *= by.length;
    voice.attack *= by.length;
    voice.hold *= by.length;
    voice.decay /= by.length;
    voice.bellDecay /= by.length;
    float colour = by.bright * std::sqrt(by.pitch);
    voice.filter *= colour;
    voice.filterTo *= colour;
    voice.lowCut *= colour;
}

SoundItem SoundItem::Tuned(float by) const {
    SoundItem tuned = *this, change;
    change.pitch = by;
    for (SoundVoice& voice : tuned.voices) Change(voice, change);
    return tuned;
}

namespace {
class ItemReader {
public:
    explicit ItemReader(ContentReader& reader) : reader(reader) {
        for (const std::string& file : Content::Names("sounds")) {
            const Json* json = Content::Read("sounds", file);
            if (!json) {
                reader.Fail(file + ".json cannot be read");
                continue;
            }
            for (const JsonMember& sound : (*json)["sounds"].Members())
                if (!sources
                         .try_emplace(sound.key, Source{&sound.value, (*json)["category"].Text()})
                         .second)
                    reader.Fail(
                        Text(sound.value.FileAndLine(), ": ", sound.key, " is defined twice"));
        }
    }

    std::map<std::string, std::shared_ptr<const SoundItem>> ReadAll() {
        for (const auto& [name, source] : sources) Read(name);
        return std::move(items);
    }

private:
    struct Source {
        const Json* json;
        std::string category;
    };

    const SoundItem* Read(const std::string& name) {
        auto [entry, isNew] = items.try_emplace(name);
        if (!isNew) return entry->second.get();  // null while it is being read
        const Source& source = sources.at(name);
        auto item = std::make_shared<SoundItem>();
        if (const Json* like = source.json->Find("like")) {
            const SoundItem* original =
                sources.contains(like->Text()) ? Read(like->Text()) : nullptr;
            if (original)
                *item = *original;
            else
                reader.Fail(Text(like->FileAndLine(), ": ", name, " is based on ", like->Text(),
                                 ", which does not exist or is itself based on ", name));
        }
        std::vector<SoundVoice> voices = std::move(item->voices);
        item->voices.clear();
        item->pitch = item->length = item->bright = 1;
        item->name = name;
        item->category = source.category;
        reader.key = name;
        float loop = item->loop;
        ReadField(*item, *source.json, reader);
        for (SoundVoice& voice : voices) Change(voice, *item);
        if (!source.json->Has("loop")) item->loop = loop * item->length;
        item->voices.insert(item->voices.begin(), voices.begin(), voices.end());
        return (entry->second = std::move(item)).get();
    }

    ContentReader& reader;
    std::map<std::string, Source> sources;
    std::map<std::string, std::shared_ptr<const SoundItem>> items;
};
}  // namespace

static std::optional<std::map<std::string, std::shared_ptr<const SoundItem>>> loadedItems;

static void Forget() {
    loadedItems.reset();
}

static const std::map<std::string, std::shared_ptr<const SoundItem>>& LoadedItems() {
    if (loadedItems) return *loadedItems;
    static const bool isListening = (Content::reloaded.Add(Forget), true);
    (void)isListening;
    ContentReader reader;
    loadedItems = ItemReader(reader).ReadAll();
    reader.LogErrors();
    return *loadedItems;
}

std::shared_ptr<const SoundItem> SoundItems::Find(const std::string& name) {
    auto found = LoadedItems().find(name);
    return found != LoadedItems().end() ? found->second : nullptr;
}

std::vector<std::string> SoundItems::Names() {
    std::vector<std::string> names;
    for (const auto& [name, item] : LoadedItems()) names.push_back(name);
    return names;
}

static void CheckSounds(ContentReport& report) {
    ContentReader reader;
    for (const auto& [name, item] : ItemReader(reader).ReadAll()) {
        reader.where = name + ": ";
        reader.Check(!item->voices.empty(), "has no voices");
        reader.Check(item->Duration() <= 12, "lasts longer than 12 seconds");
        reader.Check(item->variants >= 1 && item->variants <= 8, "variants must be 1 to 8");
    }
    for (std::string& error : reader.errors) report.Fail(std::move(error));
}

static const bool areSoundsChecked = Content::AddCheck(CheckSounds);

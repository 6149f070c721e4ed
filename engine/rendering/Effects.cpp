#include "engine/rendering/Effects.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/rendering/ParticleEffect.h"

DESCRIBE_ENUM(ParticleForm, Glow, Disc, Ring, Streak, Star, Smoke, Shade, Ball, Box, Cone)
DESCRIBE(Emitter, void, delay, burst, rate, life, at, radius, box, direction, spread, speed,
         gravity, drag, isAttached)
DESCRIBE_MORE(Emitter, form, size, growth, stretch, followsFlight, isFlat, spin, color, core,
              endColor, opacity, addsLight, fadeIn, fadeOut)
DESCRIBE(Effect, void, duration, loops, color, core, size)

float Effect::LongestLife() const {
    float longest = 0;
    for (const auto& [name, emitter] : emitters) longest = std::max(longest, emitter.life.y);
    return longest;
}

static bool ReadEffect(const std::string& name, Effect& effect, ContentReader& reader, int depth) {
    const Json* file = Content::Read("effects", name);
    if (!file) return false;
    if (depth > 10)
        return reader.ReportMismatch((*file)["base"], "an effect that is not based on this one"),
               false;
    Json own = *file;
    if (const Json* base = own.Find("base"))
        if (!ReadEffect(base->Text(), effect, reader, depth + 1))
            reader.ReportMismatch(*base, "the name of a file in effects");
    own.Remove("base");
    own.Remove("emitters");
    ReadField(effect, own, reader);
    for (const JsonMember& member : (*file)["emitters"].Members()) {
        if (member.value.IsNull())
            effect.emitters.erase(member.key);
        else
            ReadField(effect.emitters[member.key], member.value, reader);
    }
    return true;
}

static std::unordered_map<std::string, std::unique_ptr<Effect>>& Known() {
    static std::unordered_map<std::string, std::unique_ptr<Effect>> known;
    return known;
}

const Effect* Effect::Find(const std::string& name) {
    if (name.empty()) return nullptr;
    auto [entry, isNew] = Known().try_emplace(name);
    if (!isNew) return entry->second.get();
    auto effect = std::make_unique<Effect>();
    ContentReader reader;
    if (ReadEffect(name, *effect, reader, 0)) entry->second = std::move(effect);
    reader.LogErrors();
    return entry->second.get();
}

static void Forget() {
    Known().clear();
}
static const bool forgetsOnReload = (Content::reloaded.Add(&Forget), true);

static const bool isChecked = Content::AddCheck([](ContentReport& report) {
    for (const std::string& name : Content::Names("effects")) {
        Effect effect;
        ContentReader reader;
        ReadEffect(name, effect, reader, 0);
        report.errors.insert(report.errors.end(), reader.errors.begin(), reader.errors.end());
        std::string where = "effects/" + name + ".json: ";
        report.Check(effect.duration > 0, where + "duration must be above 0");
        for (const auto& [emitterName, emitter] : effect.emitters) {
            report.Check(emitter.life.x > 0 && emitter.life.y >= emitter.life.x,
                         where + emitterName + " needs a life of [shortest, longest], above 0");
            report.Check(emitter.burst > 0 || emitter.rate > 0,
                         where + emitterName + " needs a burst or a rate");
            report.Check(
                emitter.burst <= 200 && emitter.rate <= 400,
                where + emitterName + " is too much for a phone: at most burst 200 and rate 400");
        }
    }
});

void ReadField(EffectName& field, const Json& json, ContentReader& reader) {
    if (!json.IsText()) return reader.ReportMismatch(json, "the name of an effect");
    field.name = json.Text();
    if (!field.name.empty() && !Content::FindFile("effects", field.name))
        reader.ReportMismatch(json, "the name of a file in effects");
}
Json WriteField(const EffectName& field) {
    return field.name;
}

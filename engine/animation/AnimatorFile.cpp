#include "engine/animation/AnimatorFile.h"

#include <sstream>

#include "engine/Content.h"

int AnimatorFile::FindParameter(std::string_view name) const {
    for (size_t i = 0; i < parameters.size(); ++i)
        if (parameters[i].name == name) return int(i);
    return -1;
}

namespace {
class FileReader {
public:
    FileReader(AnimatorFile& file, ContentReader& reader) : file(file), reader(reader) {}

    void Read(const Json& json) {
        CheckKeys(json, "base parameters layers states start any clips");
        for (const JsonMember& member : json["parameters"].Members()) ReadParameter(member);
        for (const JsonMember& member : json["clips"].Members())
            clips[member.key] = ReadClip(WithBase(member.value));
        if (json.Has("states")) file.layers.push_back(ReadLayer(json));
        for (const Json& layer : json["layers"].Items()) {
            CheckKeys(layer, "name weight states start any");
            file.layers.push_back(ReadLayer(layer));
        }
    }

private:
    void CheckKeys(const Json& json, std::string_view allowed) {
        for (const JsonMember& member : json.Members())
            if ((" " + std::string(allowed) + " ").find(" " + member.key + " ") ==
                std::string::npos)
                reader.Fail(
                    Text(member.value.FileAndLine(), ": ", member.key, " is not one of ", allowed));
    }

    void ReadParameter(const JsonMember& member) {
        bool isTrigger = member.value.Text() == "trigger";
        auto kind = isTrigger               ? AnimatorFile::Kind::Trigger
                    : member.value.IsBool() ? AnimatorFile::Kind::Bool
                                            : AnimatorFile::Kind::Number;
        float value =
            member.value.IsBool() ? float(member.value.Bool()) : float(member.value.Number());
        file.parameters.push_back({member.key, kind, value});
    }

    // Merges a clip's own changes into its base from content/clips.
    Json WithBase(const Json& own) {
        if (!own.Has("base")) return own;
        std::optional<Json> merged = Content::ReadWithBases("clips", own["base"].Text(), reader);
        if (!merged) return own;
        Content::Merge(*merged, own);
        return *merged;
    }

    std::shared_ptr<AnimationClip> FindClip(const Json& name) {
        auto [found, isNew] = clips.try_emplace(name.Text());
        if (isNew && Content::FindFile("clips", name.Text()))
            if (std::optional<Json> shared = Content::ReadWithBases("clips", name.Text(), reader))
                found->second = ReadClip(*shared);
        if (!found->second)
            reader.Fail(Text(name.FileAndLine(), ": there is no clip \"", name.Text(), "\""));
        return found->second;
    }

    int PartIndex(const std::string& name) {
        auto found = std::find(file.parts.begin(), file.parts.end(), name);
        if (found == file.parts.end()) found = file.parts.insert(found, name);
        return int(found - file.parts.begin());
    }

    std::shared_ptr<AnimationClip> ReadClip(const Json& json) {
        CheckKeys(json, "base length motion parts events");
        auto clip = std::make_shared<AnimationClip>();
        if (json.Has("length")) ReadField(clip->length, json["length"], reader);
        if (clip->length <= 0)
            reader.Fail(Text(json.FileAndLine(), ": a clip's length must be above 0"));
        if (json.Has("motion")) ReadField(clip->motion, json["motion"], reader);
        for (const JsonMember& member : json["parts"].Members()) {
            CheckKeys(member.value, "position rotation scale color opacity active");
            PartTracks tracks;
            tracks.part = PartIndex(member.key);
            ReadTrack(member.value["position"], tracks.position, reader);
            ReadTrack(member.value["rotation"], tracks.rotation, reader);
            ReadTrack(member.value["scale"], tracks.scale, reader);
            ReadTrack(member.value["color"], tracks.color, reader);
            ReadTrack(member.value["opacity"], tracks.opacity, reader);
            ReadTrack(member.value["active"], tracks.active, reader);
            clip->indexByPart.resize(std::max(clip->indexByPart.size(), size_t(tracks.part) + 1),
                                     -1);
            clip->indexByPart[size_t(tracks.part)] = int(clip->parts.size());
            clip->parts.push_back(std::move(tracks));
        }
        for (const Json& event : json["events"].Items())
            clip->events.push_back(ReadEvent(event, clip->length));
        std::stable_sort(clip->events.begin(), clip->events.end(),
                         [](auto& a, auto& b) { return a.time < b.time; });
        return clip;
    }

    // [time, "Operation", values...]
    AnimationClip::Event ReadEvent(const Json& json, float length) {
        AnimationClip::Event event{float(json.At(0).Number()), json.At(1).Text(), {}};
        if (event.operation.empty() || event.time < 0 || event.time > length)
            reader.Fail(Text(json.FileAndLine(),
                             ": an event must be [time within the clip, \"Operation\"]"));
        for (size_t i = 2; i < json.Size(); ++i) {
            const Json& value = json.At(i);
            if (value.IsText())
                event.values.push_back(value.Text());
            else if (value.IsBool())
                event.values.push_back(value.Bool());
            else if (value.IsInteger())
                event.values.push_back(value.Int());
            else
                event.values.push_back(value.Number());
        }
        return event;
    }

    AnimatorLayer ReadLayer(const Json& json) {
        AnimatorLayer layer;
        layer.name = json["name"].Text();
        layer.weight = float(json["weight"].Number(1));
        for (const JsonMember& member : json["states"].Members())
            layer.states.emplace_back().name = member.key;
        for (size_t i = 0; i < layer.states.size(); ++i)
            ReadState(json["states"].Members()[i].value, layer, layer.states[i]);
        for (const Json& transition : json["any"].Items())
            layer.fromAny.push_back(ReadTransition(transition, layer));
        if (json.Has("start")) layer.start = FindState(layer, json["start"]);
        if (layer.states.empty()) reader.Fail(Text(json.FileAndLine(), ": a layer needs states"));
        return layer;
    }

    void ReadState(const Json& json, const AnimatorLayer& layer, AnimatorState& state) {
        CheckKeys(json, "clip speed speedBy loop to behaviours");
        if (json.Has("clip")) state.clip = FindClip(json["clip"]);
        state.speed = float(json["speed"].Number(1));
        state.loops = json["loop"].Bool();
        if (json.Has("speedBy"))
            state.speedBy = FindParameter(json["speedBy"], json["speedBy"].Text());
        for (const Json& transition : json["to"].Items())
            state.to.push_back(ReadTransition(transition, layer));
        state.behaviours = json["behaviours"];
    }

    int FindState(const AnimatorLayer& layer, const Json& name) {
        for (size_t i = 0; i < layer.states.size(); ++i)
            if (layer.states[i].name == name.Text()) return int(i);
        reader.Fail(Text(name.FileAndLine(), ": there is no state \"", name.Text(), "\""));
        return 0;
    }

    int FindParameter(const Json& at, const std::string& name) {
        int found = file.FindParameter(name);
        if (found >= 0) return found;
        reader.Fail(Text(at.FileAndLine(), ": there is no parameter \"", name, "\""));
        file.parameters.push_back(
            {name, AnimatorFile::Kind::Number, 0});  // so that the other states still work
        return int(file.parameters.size()) - 1;
    }

    // {"state": "Run", "when": ["Run", "!Dead", "Speed > 0.1"], "after": 1, "blend": 0.1}
    AnimatorState::Transition ReadTransition(const Json& json, const AnimatorLayer& layer) {
        CheckKeys(json, "state when after blend");
        AnimatorState::Transition transition;
        transition.state = FindState(layer, json["state"]);
        transition.after = float(json["after"].Number(-1));
        transition.blend = float(json["blend"].Number());
        Json conditions = json["when"].IsText() ? Json(Json::List{json["when"]}) : json["when"];
        for (const Json& condition : conditions.Items())
            transition.when.push_back(ReadCondition(condition));
        if (transition.when.empty() && transition.after < 0)
            reader.Fail(Text(json.FileAndLine(), ": a transition needs \"when\" or \"after\""));
        return transition;
    }

    AnimatorState::Condition ReadCondition(const Json& json) {
        std::istringstream words(json.Text());
        std::string name, test = "+";
        float value = 0;
        words >> name >> test >> value;
        if (test.size() != 1 || std::string_view("+<>=").find(test) == std::string_view::npos)
            reader.Fail(
                Text(json.FileAndLine(), ": a parameter can only be compared with <, > or ="));
        if (name.starts_with('!')) test = "-";
        return {FindParameter(json, name.substr(name.starts_with('!'))), test[0], value};
    }

    AnimatorFile& file;
    ContentReader& reader;
    std::map<std::string, std::shared_ptr<AnimationClip>> clips;
};
}  // namespace

static std::map<std::string, std::shared_ptr<const AnimatorFile>> files;

static std::shared_ptr<const AnimatorFile> ReadAnimator(const std::string& name,
                                                        ContentReader& reader) {
    std::optional<Json> json = Content::ReadWithBases("animators", name, reader);
    if (!json) return nullptr;
    auto file = std::make_shared<AnimatorFile>();
    FileReader(*file, reader).Read(*json);
    std::erase_if(file->layers, [](const AnimatorLayer& layer) { return layer.states.empty(); });
    if (file->layers.empty()) reader.Fail(Text(name, ".json: an animator needs states"));
    return file;
}

std::shared_ptr<const AnimatorFile> AnimatorFile::Get(const std::string& name) {
    static int version = Content::Version();
    if (std::exchange(version, Content::Version()) != Content::Version()) files.clear();
    auto [found, isNew] = files.try_emplace(name);
    if (!isNew) return found->second;
    ContentReader reader;
    found->second = ReadAnimator(name, reader);
    reader.LogErrors();
    return found->second;
}

static const bool isChecked = Content::AddCheck([](ContentReport& report) {
    for (const std::string& name : Content::Names("animators")) {
        ContentReader reader;
        ReadAnimator(name, reader);
        report.errors.insert(report.errors.end(), reader.errors.begin(), reader.errors.end());
    }
});

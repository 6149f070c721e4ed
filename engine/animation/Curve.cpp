#include "engine/animation/Curve.h"

#include "engine/Content.h"
#include "engine/Describe.h"

DESCRIBE_ENUM(Ease, smooth, linear, in, out, back, bounce, step)

static float Bend(Ease ease, float t) {
    switch (ease) {
        case Ease::linear:
            return t;
        case Ease::in:
            return t * t;
        case Ease::out:
            return t * (2 - t);
        case Ease::back:
            return 1 + 2.7f * (t - 1) * (t - 1) * (t - 1) + 1.7f * (t - 1) * (t - 1);
        case Ease::bounce:
            return t < 0.6f ? t * t / 0.36f : 1 - 0.25f * (1 - std::pow((t - 0.8f) / 0.2f, 2.0f));
        case Ease::step:
            return t < 1 ? 0.0f : 1.0f;
        default:
            return t * t * (3 - 2 * t);
    }
}

// Extrapolates on purpose: some easings overshoot.
static Vector3 Mix(Vector3 a, Vector3 b, float t) {
    return a + (b - a) * t;
}
static float Mix(float a, float b, float t) {
    return a + (b - a) * t;
}
static Color Mix(Color a, Color b, float t) {
    return Lerp(a, b, t);
}
static bool Mix(bool a, bool b, float t) {
    return t < 1 ? a : b;
}

template <class T>
T Track<T>::At(float time) const {
    size_t next = 0;
    while (next < keys.size() && keys[next].time <= time) ++next;
    if (next == 0) return keys.front().value;
    if (next == keys.size()) return keys.back().value;
    const Key &from = keys[next - 1], &to = keys[next];
    return Mix(from.value, to.value, Bend(to.ease, (time - from.time) / (to.time - from.time)));
}
template struct Track<Vector3>;
template struct Track<Color>;
template struct Track<float>;
template struct Track<bool>;

template <class T>
static T ReadValue(const Json& json, ContentReader& reader) {
    T value{};
    if constexpr (std::is_same_v<T, Vector3>) {
        if (json.IsNumber()) return Vector3::One() * float(json.Number());
    }
    ReadField(value, json, reader);
    return value;
}

// A plain value is constant over time.
template <class T>
void ReadTrack(const Json& json, Track<T>& track, ContentReader& reader) {
    bool isKeyed = json.IsList() && json.At(0).IsList();
    if (!isKeyed && !json.IsNull())
        track.keys.push_back({0, ReadValue<T>(json, reader), Ease::step});
    if (!isKeyed) return;
    for (const Json& key : json.Items()) {
        Ease ease = Ease::smooth;
        if (key.Size() > 2) ReadField(ease, key.At(2), reader);
        track.keys.push_back({float(key.At(0).Number()), ReadValue<T>(key.At(1), reader), ease});
        if (track.keys.size() > 1 &&
            track.keys.back().time <= track.keys[track.keys.size() - 2].time)
            reader.Fail(Text(key.FileAndLine(), ": the keys are not in order"));
    }
}
template void ReadTrack(const Json&, Track<Vector3>&, ContentReader&);
template void ReadTrack(const Json&, Track<Color>&, ContentReader&);
template void ReadTrack(const Json&, Track<float>&, ContentReader&);
template void ReadTrack(const Json&, Track<bool>&, ContentReader&);

void ReadField(Curve& field, const Json& json, ContentReader& reader) {
    field.keys.clear();
    ReadTrack(json, field, reader);
}

Json WriteField(const Curve& field) {
    Json list = Json::NewList();
    for (const Curve::Key& key : field.keys) {
        Json item = Json::NewList();
        item.Add(key.time);
        item.Add(key.value);
        item.Add(NameOf(key.ease));
        list.Add(item);
    }
    return list;
}

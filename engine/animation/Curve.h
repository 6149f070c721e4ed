// Keyframed values. In content files, each key is [time, value], plus the easing towards that value
// unless it is "smooth".
#pragma once

#include <vector>

#include "engine/Math.h"

class ContentReader;
class Json;

enum class Ease { smooth, linear, in, out, back, bounce, step };

template <class T>
struct Track {
    struct Key {
        float time;
        T value;
        Ease ease = Ease::smooth;
    };
    std::vector<Key> keys;

    T At(float time) const;  // beyond the ends, the nearest key's value
};

template <class T>
void ReadTrack(const Json& json, Track<T>& track, ContentReader& reader);

// As a field of a component: "HeightCurve": [[0, 1], [0.4, 0.2], [1, 1, "out"]]
struct Curve : Track<float> {
    float At(float time) const { return keys.empty() ? 0 : Track::At(time); }
    float Duration() const { return keys.empty() ? 0 : keys.back().time; }
};
void ReadField(Curve& field, const Json& json, ContentReader& reader);
Json WriteField(const Curve& field);

// What a file of content/animators says: parameters, states and clips. Read once, shared by all
// animators that play it.
#pragma once

#include <memory>
#include <optional>

#include "engine/Value.h"
#include "engine/animation/Curve.h"

class ContentReport;

struct PartTracks {
    int part = 0;  // in AnimatorFile::parts
    Track<Vector3> position, rotation,
        scale;  // beside the rest pose, in degrees, times the rest size
    Track<Color> color;
    Track<float> opacity;
    Track<bool> active;
};

struct AnimationClip {
    struct Event {
        float time;
        std::string operation;
        Values values;
    };
    float length = 1;
    Vector3 motion;  // of the whole figure, units a second
    std::vector<PartTracks> parts;
    std::vector<Event> events;  // in order

    const PartTracks* Find(size_t part) const {  // of AnimatorFile::parts; null where it has none
        int place = part < places.size() ? places[part] : -1;
        return place < 0 ? nullptr : &parts[size_t(place)];
    }
    std::vector<int> places;  // in `parts`, by the number of the part
};

struct AnimatorState {
    struct Condition {
        int parameter;
        char test;  // '+' true, '-' false, or one of < > =
        float value;
    };
    struct Transition {
        int state = 0;
        std::vector<Condition> when;  // all of them
        float after = -1;             // passes of the clip; below 0: at any time
        float blend = 0;              // seconds
    };
    std::string name;
    std::shared_ptr<AnimationClip> clip;
    float speed = 1;
    int speedBy = -1;  // the parameter that multiplies it
    bool loops = false;
    std::vector<Transition> to;
    Json behaviours;
};

struct AnimatorLayer {
    std::string name;
    float weight = 1;
    int start = 0;
    std::vector<AnimatorState> states;
    std::vector<AnimatorState::Transition> fromAny;
};

struct AnimatorFile {
    enum class Kind { Bool, Number, Trigger };
    struct Parameter {
        std::string name;
        Kind kind;
        float value;
    };
    std::vector<Parameter> parameters;
    std::vector<AnimatorLayer> layers;
    std::vector<std::string> parts;  // every part that some clip moves

    int FindParameter(std::string_view name) const;  // -1 for none

    static std::shared_ptr<const AnimatorFile> Get(
        const std::string& name);  // null when it is missing
};

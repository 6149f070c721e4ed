// The contents of a file in content/animators: parameters, states and clips. Read once and shared
// by all animators that use it.
#pragma once

#include <memory>
#include <optional>

#include "engine/Json.h"
#include "engine/Value.h"
#include "engine/animation/Curve.h"

class ContentReport;

struct PartTracks {
    int part = 0;  // index into AnimatorFile::parts
    Track<Vector3> position, rotation,
        scale;  // relative to the rest pose: offset, degrees, factor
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
    Vector3 motion;  // of the whole figure, in units per second
    std::vector<PartTracks> parts;
    std::vector<Event> events;  // in order

    const PartTracks* Find(size_t part) const {  // null if the clip doesn't animate that part
        int index = part < indexByPart.size() ? indexByPart[part] : -1;
        return index < 0 ? nullptr : &parts[size_t(index)];
    }
    std::vector<int> indexByPart;  // index into `parts` by part number, -1 for none
};

struct AnimatorState {
    struct Condition {
        int parameter;
        char test;  // '+' true, '-' false, or one of < > =
        float value;
    };
    struct Transition {
        int state = 0;
        std::vector<Condition> when;  // all of them must hold
        float after = -1;             // passes of the clip to wait for; below 0: none
        float blend = 0;              // seconds
    };
    std::string name;
    std::shared_ptr<AnimationClip> clip;
    float speed = 1;
    int speedBy = -1;  // the parameter that multiplies the speed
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
    std::vector<std::string> parts;  // every part moved by some clip

    int FindParameter(std::string_view name) const;  // -1 for none

    static std::shared_ptr<const AnimatorFile> Get(
        const std::string& name);  // null when it is missing
};

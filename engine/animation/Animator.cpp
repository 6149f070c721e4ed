#include "engine/animation/Animator.h"

#include "engine/Content.h"
#include "engine/Steps.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Graphic.h"
#include "engine/rendering/Figure.h"

DESCRIBE(Animator, Component, file, speed)
DESCRIBE(StateBehaviour, void)

static std::vector<Animator*> animators;  // the enabled ones

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::CheckContent(ContentReport& report) const {
    report.Check(Content::FindFile("animators", file) != nullptr,
                 Text("there is no animator \"", file, "\""));
    std::shared_ptr<const AnimatorFile> animatorFile = AnimatorFile::Get(file);
    if (!animatorFile) return;
    std::set<std::string> calls;
    for (const AnimatorLayer& layer : animatorFile->layers)
        for (const AnimatorState& state : layer.states)
            if (state.clip)
                for (const AnimationClip::Event& event : state.clip->events)
                    calls.insert(event.operation);
    CheckCalls(calls, report);
}

static bool IsOperation(const std::string& name) {
    return std::ranges::any_of(AllClasses(), [&](const ClassInfo* info) {
        const Member* member = info->Find(name);
        return member && !member->kind;
    });
}

// A death whose final event reaches no component would block its level forever. Figures that are
// only for show may call operations that other objects have.
void Animator::CheckCalls(const std::set<std::string>& calls, ContentReport& report) const {
    auto isHandled = [&](const std::string& call) {
        return std::ranges::any_of(object->Components(), [&](Component* component) {
            return HasOperation(*component, call);
        });
    };
    bool isForShow = std::ranges::none_of(calls, isHandled);
    for (const std::string& call : calls)
        report.Check(isForShow ? IsOperation(call) : isHandled(call),
                     Text("its clips call ", call, ", which no component here has"));
}

void Animator::OnCreate() {
    data = AnimatorFile::Get(file);
    if (!data) return;
    FindParts();
    RestartStates();
}

void Animator::OnEnable() {
    animators.push_back(this);
    if (std::exchange(wasInactive, false) && data) RestartStates();
}

void Animator::OnDisable() {
    std::erase(animators, this);
    wasInactive = !object->IsActive();
}

static SceneObject* FindBelow(SceneObject* object, const std::string& name) {
    if (SceneObject* found = object->FindChild(name)) return found;
    for (SceneObject* child : object->Children())
        if (SceneObject* found = FindBelow(child, name)) return found;
    return nullptr;
}

// Several figures may share a clip; parts that this one lacks are skipped.
void Animator::FindParts() {
    for (const std::string& name : data->parts) {
        Part& part = parts.emplace_back();
        if (name == "Figure") part.figure = object->GetInChildren<Figure>();
        if (part.figure) continue;
        SceneObject* found = name == "." ? object : FindBelow(object, name);
        if (!found) continue;
        part.object = found;
        part.group = found->Get<CanvasGroup>();
        part.graphic = found->Get<Graphic>();
        part.drawable = found->Get<Drawable>();
        part.rest = {found->LocalPosition(), found->LocalRotation(), found->LocalScale(), {}, {},
                     found->IsActiveSelf()};
        part.rest.color = part.graphic    ? part.graphic->color
                          : part.drawable ? part.drawable->material.color
                                          : Color();
        part.rest.opacity = part.group ? float(part.group->opacity) : part.rest.color->a;
    }
}

void Animator::ResetValues() {
    values.clear();
    for (const AnimatorFile::Parameter& parameter : data->parameters)
        values.push_back(parameter.value);
}

void Animator::RestartStates() {
    ResetValues();
    layers.assign(data->layers.size(), {});
    behaviours.clear();
    for (size_t i = 0; i < layers.size(); ++i) {
        layers[i].state = data->layers[i].start;
        layers[i].weight = data->layers[i].weight;
        NotifyBehaviours(int(i), [&](StateBehaviour& behaviour) { behaviour.OnEnter(*this); });
    }
}

void Animator::SetFloat(std::string_view name, float value) {
    int found = data ? data->FindParameter(name) : -1;
    if (found >= 0) values[size_t(found)] = value;
}

float Animator::GetFloat(std::string_view name) const {
    int found = data ? data->FindParameter(name) : -1;
    return found >= 0 ? values[size_t(found)] : 0;
}

const std::string& Animator::State(int layer) const {
    static const std::string none;
    bool isThere = layer >= 0 && layer < int(layers.size());
    return isThere ? data->layers[size_t(layer)].states[size_t(layers[size_t(layer)].state)].name
                   : none;
}

void Animator::Play(std::string_view state, int layer, float part) {
    if (layer < 0 || layer >= int(layers.size())) return;
    const std::vector<AnimatorState>& states = data->layers[size_t(layer)].states;
    for (size_t i = 0; i < states.size(); ++i)
        if (states[i].name == state) return Enter(layer, int(i), part, 0);
}

void Animator::ReturnToStart() {
    if (!data) return;
    ResetValues();
    for (size_t i = 0; i < layers.size(); ++i)
        if (int start = data->layers[i].start; layers[i].state != start)
            Enter(int(i), start, 0, 0.1f);
}

template <class Call>
void Animator::NotifyBehaviours(int index, Call call) {
    int state = layers[size_t(index)].state;
    const Json& named = data->layers[size_t(index)].states[size_t(state)].behaviours;
    if (named.IsNull()) return;
    auto [found, isNew] = behaviours.try_emplace({index, state});
    for (const JsonMember& member : named.Members()) {
        if (!isNew) break;
        const ClassInfo* info = FindClass(member.key);
        if (!info || !info->create || !info->Is(TypeName<StateBehaviour>())) {
            Content::ReportError(
                Text(member.value.FileAndLine(), ": there is no state behaviour ", member.key));
            continue;
        }
        auto* made = static_cast<StateBehaviour*>(info->create());
        ContentReader reader;
        ReadDescribed(made, member.value, reader, info->name);
        found->second.emplace_back(made);
    }
    for (auto& behaviour : found->second)
        Guarded(this, "a state behaviour", [&] { call(*behaviour); });
}

void Animator::Enter(int index, int state, float part, float blend) {
    NotifyBehaviours(index, [&](StateBehaviour& behaviour) { behaviour.OnExit(*this); });
    Layer& layer = layers[size_t(index)];
    layer.before.clear();
    if (blend > 0)
        for (size_t i = 0; i < parts.size(); ++i) layer.before.push_back(parts[i].applied);
    layer.blendTime = blend;
    layer.blendElapsed = 0;
    layer.state = state;
    layer.passes = part;
    layer.isNew = true;
    ++layer.stateChanges;
    NotifyBehaviours(index, [&](StateBehaviour& behaviour) { behaviour.OnEnter(*this); });
}

bool Animator::Holds(const AnimatorState::Condition& condition) const {
    float value = values[size_t(condition.parameter)];
    switch (condition.test) {
        case '+':
            return value != 0;
        case '-':
            return value == 0;
        case '<':
            return value < condition.value;
        case '>':
            return value > condition.value;
        default:
            return value == condition.value;
    }
}

const AnimatorState::Transition* Animator::FindTransition(int index) const {
    const Layer& layer = layers[size_t(index)];
    const AnimatorLayer& from = data->layers[size_t(index)];
    auto isOpen = [&](const AnimatorState::Transition& transition) {
        return layer.passes >= transition.after &&
               std::all_of(transition.when.begin(), transition.when.end(),
                           [&](auto& when) { return Holds(when); });
    };
    for (const auto& transition : from.fromAny)
        if (transition.state != layer.state && isOpen(transition)) return &transition;
    for (const auto& transition : from.states[size_t(layer.state)].to)
        if (isOpen(transition)) return &transition;
    return nullptr;
}

void Animator::AdvanceAll() {
    for (Animator* animator : std::vector<Animator*>(animators))
        if (animator->IsAlive() && animator->IsActiveAndEnabled() && animator->data)
            Guarded(animator, "playing its clips", [&] { animator->Advance(); });
}

void Animator::Advance() {
    // An object created in this frame shows its first pose; events wait until it has started.
    if (!HasStarted()) return ShowPose();
    float seconds = FrameTime() * std::max(speed, 0.0f);
    for (int i = 0; i < int(layers.size()); ++i) {
        if (const AnimatorState::Transition* transition = FindTransition(i)) {
            for (const auto& condition : transition->when)
                if (data->parameters[size_t(condition.parameter)].kind ==
                    AnimatorFile::Kind::Trigger)
                    values[size_t(condition.parameter)] = 0;
            Enter(i, transition->state, 0, transition->blend);
        }
        AdvanceLayer(i, seconds);
        if (!IsAlive() || !IsActiveAndEnabled()) return;  // an event disabled or destroyed it
    }
    ShowPose();
    Steps::NotifyLimbTargets(object);
}

void Animator::AdvanceLayer(int index, float seconds) {
    NotifyBehaviours(index, [&](StateBehaviour& behaviour) { behaviour.OnUpdate(*this); });
    if (!IsAlive() || !IsActiveAndEnabled()) return;
    Layer& layer = layers[size_t(index)];
    layer.blendElapsed += seconds;
    const AnimatorState& state = data->layers[size_t(index)].states[size_t(layer.state)];
    if (!state.clip) {
        layer.passes += seconds;  // a state without a clip lasts a second
        return;
    }
    float factor = state.speed * (state.speedBy >= 0 ? values[size_t(state.speedBy)] : 1);
    if (!std::isfinite(factor) || factor < 0) factor = 0;
    // The speed may come from another player's game, and no value may stall the frame.
    constexpr float maxPasses = 10;
    float passes = std::min(seconds * factor / state.clip->length, maxPasses);
    float from = layer.passes, to = from + passes;
    layer.passes = to;
    float played = passes * state.clip->length;
    if (!state.loops) played = std::min(played, (1 - from) * state.clip->length);
    if (index == 0) MoveFigure(state, played);
    RaiseEvents(index, state, from, state.loops ? to : std::min(to, 1.0f));
}

void Animator::MoveFigure(const AnimatorState& state, float seconds) {
    if (state.clip->motion == Vector3{} || seconds <= 0) return;
    Vector3 movement = object->Rotation() * (state.clip->motion * seconds);
    if (!Steps::NotifyRootMotion(object, movement))
        object->SetPosition(object->Position() + movement);
}

void Animator::RaiseEvents(int index, const AnimatorState& state, float from, float to) {
    const AnimationClip& clip = *state.clip;
    Layer& layer = layers[size_t(index)];
    bool isNew = std::exchange(layer.isNew, false);
    if (clip.events.empty() || (to <= from && !isNew)) return;
    int stateChanges = layer.stateChanges;
    std::shared_ptr<const AnimatorFile> kept = data;  // keeps the clip alive during the events
    // The end of a looping clip is the start of its next pass.
    int last = state.loops ? int(to) : 0;
    for (int pass = std::min(int(from), last); pass <= last; ++pass) {
        for (const AnimationClip::Event& event : clip.events) {
            float at = float(pass) + event.time / clip.length;
            if (at > to || at < from || (at == from && !isNew)) continue;
            if (!IsAlive() || !IsActiveAndEnabled() ||
                layers[size_t(index)].stateChanges != stateChanges)
                return;
            Guarded(this, event.operation.c_str(),
                    [&] { Send(*object, event.operation, event.values); });
        }
    }
}

Animator::Pose Animator::PoseOf(int index, size_t part, bool& isKeyed) const {
    const Layer& layer = layers[size_t(index)];
    const AnimatorState& state = data->layers[size_t(index)].states[size_t(layer.state)];
    Pose pose;
    if (!state.clip) return pose;
    const PartTracks* tracks = state.clip->Find(part);
    if (!tracks) return pose;
    isKeyed = true;
    float progress =
        state.loops ? layer.passes - std::floor(layer.passes) : std::min(layer.passes, 1.0f);
    float time = progress * state.clip->length;
    if (!tracks->position.keys.empty()) pose.position = tracks->position.At(time);
    if (!tracks->rotation.keys.empty())
        pose.rotation = Quaternion::Euler(tracks->rotation.At(time));
    if (!tracks->scale.keys.empty()) pose.scale = tracks->scale.At(time);
    if (!tracks->color.keys.empty()) pose.color = tracks->color.At(time);
    if (!tracks->opacity.keys.empty()) pose.opacity = tracks->opacity.At(time);
    if (!tracks->active.keys.empty()) pose.active = tracks->active.At(time);
    return pose;
}

bool Animator::IsMoved(size_t part) const {
    if (layers[0].blendElapsed < layers[0].blendTime) return true;
    for (size_t i = 0; i < layers.size(); ++i) {
        const AnimatorState& state = data->layers[i].states[size_t(layers[i].state)];
        if (state.clip && state.clip->Find(part)) return true;
    }
    return false;
}

void Animator::ShowPose() {
    auto mix = [](const Pose& from, Pose to, float part) {
        if (part >= 1) return to;
        to.position = Lerp(from.position, to.position, part);
        to.rotation = Slerp(from.rotation, to.rotation, part);
        to.scale = Lerp(from.scale, to.scale, part);
        if (to.opacity && from.opacity) to.opacity = Lerp(*from.opacity, *to.opacity, part);
        if (to.color && from.color) to.color = Lerp(*from.color, *to.color, part);
        return to;
    };
    for (size_t i = 0; i < parts.size(); ++i) {
        if (!parts[i].object && !parts[i].figure) continue;
        bool isMoved = IsMoved(i);
        if (std::exchange(parts[i].isAtRest, !isMoved) && !isMoved) continue;
        Pose pose;
        for (int k = 0; k < int(layers.size()); ++k) {
            bool isKeyed = false;
            Pose own = PoseOf(k, i, isKeyed);
            if (k > 0 && (!isKeyed || layers[size_t(k)].weight <= 0)) continue;
            const Layer& layer = layers[size_t(k)];
            if (layer.blendElapsed < layer.blendTime && i < layer.before.size())
                own = mix(layer.before[i], own, layer.blendElapsed / layer.blendTime);
            pose = k == 0 ? own : mix(pose, own, layer.weight);
        }
        Apply(parts[i], pose);
    }
}

// Writes only what has changed, so that code can move parts that no clip moves at the moment.
void Animator::Apply(Part& part, const Pose& pose) {
    const Pose before = std::exchange(part.applied, pose);
    if (part.figure) {
        part.figure->pose = {pose.position, pose.rotation, pose.scale};
        return;
    }
    SceneObject& object = *part.object;
    if (pose.position != before.position)
        object.SetLocalPosition(part.rest.position + pose.position);
    if (pose.rotation != before.rotation)
        object.SetLocalRotation(part.rest.rotation * pose.rotation);
    if (pose.scale != before.scale) object.SetLocalScale(part.rest.scale * pose.scale);
    if (pose.opacity != before.opacity) {
        float opacity = pose.opacity.value_or(*part.rest.opacity);
        if (part.group)
            part.group->opacity = opacity;
        else if (part.graphic)
            part.graphic->color.a = opacity;
        else if (part.drawable)
            part.drawable->material.color.a = opacity;
    }
    if (pose.color != before.color) {
        Color color = pose.color.value_or(*part.rest.color);
        if (part.graphic)
            part.graphic->color = color;
        else if (part.drawable)
            part.drawable->material.color = color;
    }
    if (pose.active != before.active) object.SetActive(pose.active.value_or(*part.rest.active));
}

#include "engine/Steps.h"

#include <algorithm>

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"

// The components that have one kind of per-frame hook. Each new component is called once; if that
// call reaches the base version of the hook, it leaves the list, so that thousands without the hook
// cost nothing.
struct Steps::List {
    const char* name;
    Component::HookKind kind;
    void (*call)(Component*);
    std::vector<Component*> all, added;
};
Steps::List Steps::frames{
    "OnFrame", Component::FrameHook, [](Component* c) { c->OnFrame(); }, {}, {}};
Steps::List Steps::lateFrames{
    "OnLateFrame", Component::LateFrameHook, [](Component* c) { c->OnLateFrame(); }, {}, {}};
Steps::List Steps::physicsSteps{
    "OnPhysicsStep", Component::PhysicsStepHook, [](Component* c) { c->OnPhysicsStep(); }, {}, {}};

static std::vector<Component*> firstFrames;

static const char* ClassNameOf(const Component* component) {
    const ClassInfo* info = component ? ClassOf(*component) : nullptr;
    return info ? info->name.data() : "a component";
}

void LogFailure(const Component* component, const char* what, std::exception_ptr failure) {
    std::string reason = "unknown exception";
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& error) {
        reason = error.what();
    } catch (...) {
    }
    std::string where =
        component && component->object ? Text(" of \"", component->object->name, "\"") : "";
    LogError(component ? Text(ClassNameOf(component), where, ", ", what) : std::string(what), ": ",
             reason);
}

void LogListenerFailure(const Object* listener, std::exception_ptr failure) {
    LogFailure(dynamic_cast<const Component*>(listener), "an event listener", failure);
}

void Steps::Wake(std::vector<Component*> components) {
    std::stable_sort(components.begin(), components.end(), ComesFirst);
    for (Component* component : components) {
        if (!component->IsAlive() || !component->object->IsActive()) continue;
        if (!component->isCreated) {
            component->isCreated = true;
            Guarded(component, "OnCreate", [&] { component->OnCreate(); });
        }
        UpdateEnabledState(component);
    }
}

void Steps::UpdateEnabledState(Component* component) {
    bool isOn = component->isCreated && component->isEnabled && component->IsAlive() &&
                component->object->IsActive();
    if (isOn == component->isOn) return;
    component->isOn = isOn;
    if (!isOn) {
        Guarded(component, "OnDisable", [&] { component->OnDisable(); });
        return;
    }
    if (!component->isStarted) firstFrames.push_back(component);
    if (!component->isListed) {
        component->isListed = true;
        for (List* hooks : {&frames, &lateFrames, &physicsSteps}) hooks->added.push_back(component);
    }
    Guarded(component, "OnEnable", [&] { component->OnEnable(); });
}

void Steps::End(Component* component) {
    if (component->isOn) {
        component->isOn = false;
        Guarded(component, "OnDisable", [&] { component->OnDisable(); });
    }
    if (!component->isCreated || component->isEnded) return;
    component->isEnded = true;
    Guarded(component, "OnDestroy", [&] { component->OnDestroy(); });
}

void Steps::RunFirstFrames() {
    while (!firstFrames.empty()) {
        std::vector<Component*> due = std::move(firstFrames);
        firstFrames.clear();
        std::stable_sort(due.begin(), due.end(), ComesFirst);
        for (Component* component : due) {
            // A component disabled in the meantime is queued again when it is next enabled.
            if (!component->isOn || component->isStarted || !component->IsAlive()) continue;
            component->isStarted = true;
            Guarded(component, "OnFirstFrame", [&] { component->OnFirstFrame(); });
        }
    }
}

void Steps::Run(List& hooks) {
    std::stable_sort(hooks.added.begin(), hooks.added.end(), ComesFirst);
    auto middle = hooks.all.insert(hooks.all.end(), hooks.added.begin(), hooks.added.end());
    std::inplace_merge(hooks.all.begin(), middle, hooks.all.end(), ComesFirst);
    hooks.added.clear();
    bool allHaveHook = true;
    for (Component* component : hooks.all) {
        if (!component->isOn || !component->isStarted || !component->IsAlive()) continue;
        Guarded(component, hooks.name, [&] { hooks.call(component); });
        allHaveHook &= bool(component->hooks & hooks.kind);
    }
    if (allHaveHook) return;
    std::erase_if(hooks.all,
                  [&](Component* component) { return !(component->hooks & hooks.kind); });
}

void Steps::RunFrames() {
    Run(frames);
}
void Steps::RunLateFrames() {
    Run(lateFrames);
}
void Steps::RunPhysicsSteps() {
    Run(physicsSteps);
}

void Steps::ForgetDestroyed() {
    auto isGone = [](Component* component) { return !component->IsAlive(); };
    std::erase_if(firstFrames, isGone);
    for (List* hooks : {&frames, &lateFrames, &physicsSteps}) {
        std::erase_if(hooks->all, isGone);
        std::erase_if(hooks->added, isGone);
    }
}

template <class Call>
static void NotifyComponents(SceneObject* object, const char* what, Call call) {
    // Hooks may add components, which are not called this time; those they destroy are removed at
    // the end of the frame.
    for (size_t i = 0, count = object->Components().size(); i < count; ++i) {
        if (!object->IsActive() || !object->IsAlive()) return;
        Component* component = object->Components()[i];
        if (component->IsAlive()) Guarded(component, what, [&] { call(component); });
    }
}

// Most objects have no component that overrides these hooks; once that is known, they are skipped.
template <class Call>
void Steps::NotifyListeners(SceneObject* object, Component::HookKind kind, const char* what,
                            Call call) {
    if (!(object->hooks & kind)) return;
    NotifyComponents(object, what, [&](Component* component) {
        if (component->hooks & kind) call(component);
    });
    auto listens = [&](Component* component) { return component->hooks & kind; };
    if (std::ranges::none_of(object->components, listens)) object->hooks &= ~kind;
}

void Steps::NotifyTrigger(SceneObject* object, ContactMoment moment, Collider* other) {
    if (moment == ContactMoment::Begin)
        NotifyComponents(object, "OnTriggerEnter",
                         [&](Component* component) { component->OnTriggerEnter(other); });
    else if (moment == ContactMoment::End)
        NotifyComponents(object, "OnTriggerExit",
                         [&](Component* component) { component->OnTriggerExit(other); });
    else  // called in every step for every overlapping pair
        NotifyListeners(object, Component::TriggerStayHook, "OnTriggerStay",
                        [&](Component* component) { component->OnTriggerStay(other); });
}

void Steps::NotifyContact(SceneObject* object, ContactMoment moment, const Contact& contact) {
    NotifyComponents(object, "a contact hook", [&](Component* component) {
        if (moment == ContactMoment::Begin)
            component->OnContactBegin(contact);
        else if (moment == ContactMoment::Stay)
            component->OnContactStay(contact);
        else
            component->OnContactEnd(contact);
    });
}

bool Steps::NotifyRootMotion(SceneObject* object, const Vector3& motion) {
    bool isTaken = false;
    NotifyComponents(object, "OnRootMotion",
                     [&](Component* component) { isTaken |= component->OnRootMotion(motion); });
    return isTaken;
}

void Steps::NotifyLimbTargets(SceneObject* object) {
    NotifyListeners(object, Component::LimbTargetsHook, "OnLimbTargets",
                    [](Component* component) { component->OnLimbTargets(); });
}

template <class Call>
static void NotifyAllObjects(const char* what, Call call) {
    for (SceneObject* object : std::vector(Scenes::AllObjects()))  // hooks may create more
        if (object->IsActive() && object->IsAlive()) NotifyComponents(object, what, call);
}

void Steps::NotifyPause(bool isPaused) {
    NotifyAllObjects("OnApplicationPause",
                     [&](Component* component) { component->OnApplicationPause(isPaused); });
}

void Steps::NotifyQuit() {
    NotifyAllObjects("OnApplicationQuit",
                     [](Component* component) { component->OnApplicationQuit(); });
}

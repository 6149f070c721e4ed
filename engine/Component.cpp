#include "engine/Component.h"

#include <cxxabi.h>

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Routines.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "engine/Steps.h"

Component::Component() : object(std::exchange(SceneObject::beingBuilt, nullptr)) {}

Component::~Component() = default;

void* Component::CastTo(const std::type_info& type) {
    struct CachedCast {
        const std::type_info *own, *type;
        std::ptrdiff_t offset;  // 0 if the cast fails, else the offset + 1
    };
    constexpr size_t count = 4096;
    static CachedCast cache[count];
    const std::type_info& own = typeid(*this);
    size_t hash = (size_t(&own) >> 3) * 31 + (size_t(&type) >> 3);
    CachedCast& cached = cache[(hash ^ hash >> 12) % count];
    if (cached.own != &own || cached.type != &type) {
        auto classOf = [](const std::type_info& info) {
            return static_cast<const abi::__class_type_info*>(&info);
        };
        auto* cast = abi::__dynamic_cast;  // called directly, it makes g++ 14 crash
        void* found = cast(this, classOf(typeid(Component)), classOf(type), -1);
        cached = {&own, &type,
                  found ? static_cast<char*>(found) - reinterpret_cast<char*>(this) + 1 : 0};
    }
    return cached.offset ? reinterpret_cast<char*>(this) + cached.offset - 1 : nullptr;
}

void Component::Destroy() {
    if (!IsAlive()) return;
    MarkDestroyed();
    StopAllRoutines();
    Scenes::QueueRemoval(this);
}

void Component::SetEnabled(bool enabled) {
    isEnabled = enabled;
    if (object) Steps::UpdateEnabledState(this);
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (!IsAlive() || !object->IsActive()) {
        LogError("\"", object->name, "\" is not active and cannot start a routine");
        return {};
    }
    hasRoutines = true;
    return Routines::Start(this, std::move(routine));
}

void Component::StopRoutine(RoutineHandle handle) {
    Routines::Stop(handle);
}

void Component::StopAllRoutines() {
    if (hasRoutines) Routines::StopAllOf(this);
    hasRoutines = false;
}

// An exception in one call doesn't end the repetition.
static void CallGuarded(Ref<Component> component, const std::string& operation) {
    Guarded(component.Get(), operation.c_str(), [&] { Call(*component, operation, {}); });
}

static Routine CallAfterDelay(Ref<Component> component, std::string operation, float seconds,
                              float interval) {
    co_await Seconds(seconds);
    CallGuarded(component, operation);
    while (interval > 0) {
        co_await Seconds(interval);
        CallGuarded(component, operation);
    }
}

RoutineHandle Component::CallLater(std::string operation, float seconds, float interval) {
    return StartRoutine(CallAfterDelay(this, std::move(operation), seconds, interval));
}

#include "game/multiplayer/RemoteCalls.h"

#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/Steps.h"
#include "game/multiplayer/NetworkView.h"

struct Receiver {
    std::string_view className;
    bool isFromMaster;
};
static std::unordered_multimap<std::string_view, Receiver>& Receivers() {  // by operation
    static std::unordered_multimap<std::string_view, Receiver> all;
    return all;
}

bool RemoteCalls::Open(std::string_view className, std::string_view operations, bool isFromMaster) {
    while (!operations.empty()) {
        std::string_view name = operations.substr(0, operations.find(", "));
        Receivers().emplace(name, Receiver{className, isFromMaster});
        operations.remove_prefix(std::min(name.size() + 2, operations.size()));
    }
    return true;
}

static const Receiver* FindReceiver(const ClassInfo& classInfo, std::string_view name) {
    auto [first, last] = Receivers().equal_range(name);
    for (; first != last; ++first)
        if (classInfo.Is(first->second.className)) return &first->second;
    return nullptr;
}

static bool IsWellFormed(const Value& value) {
    if (auto* held = value.As<double>()) return std::isfinite(*held);
    if (auto* held = value.As<Vector3>())
        return std::isfinite(held->x) && std::isfinite(held->y) && std::isfinite(held->z);
    if (auto* held = value.As<Quaternion>())
        return std::abs(held->x * held->x + held->y * held->y + held->z * held->z +
                        held->w * held->w - 1) < 0.01f;
    if (auto* held = value.As<Values>()) return RemoteCalls::AreWellFormed(*held);
    return true;
}

bool RemoteCalls::AreWellFormed(const Values& values) {
    return std::all_of(values.begin(), values.end(), IsWellFormed);
}

bool RemoteCalls::IsSafeText(const std::string& text) {
    constexpr size_t maxLength = 80;  // bytes
    if (text.size() <= maxLength && text.find_first_of("<>\n") == text.npos) return true;
    LogWarning("ignored a text from the partner: too long, or with forbidden characters");
    return false;
}

RemoteCall RemoteCalls::Find(const NetworkView& view, std::string_view name) {
    for (Component* component : view.object->Components()) {
        const ClassInfo* info = component->IsAlive() ? ClassOf(*component) : nullptr;
        const Receiver* receiver = info ? FindReceiver(*info, name) : nullptr;
        const Member* operation = receiver ? info->Find(name) : nullptr;
        if (operation && operation->call) return {component, operation, receiver->isFromMaster};
    }
    return {};
}

bool RemoteCalls::Fit(const RemoteCall& call, const Values& values) {
    return call.operation && call.operation->fits(values) && AreWellFormed(values);
}

void RemoteCalls::Run(const NetworkView& view, const std::string& name, const Values& values,
                      int sender, bool isFromMaster) {
    RemoteCall call = Find(view, name);
    if (!call.receiver) return;
    if (call.isFromMaster && !isFromMaster)
        return LogWarning("Only the room's master may call ", name, " on ", view.object->name);
    if (!Fit(call, values))
        return LogError(name, " was called on ", view.object->name, " with invalid arguments");
    int previousSender = std::exchange(currentSender, sender);
    Guarded(call.receiver, call.operation->name.data(),
            [&] { Call(*call.receiver, name, values); });
    currentSender = previousSender;
}

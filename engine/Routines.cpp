#include "engine/Routines.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/Clock.h"
#include "engine/Component.h"
#include "engine/Steps.h"

namespace {
struct Entry : RunningRoutine {
    Routine routine;
    Ref<Component> owner;
    uint64_t number = 0;
    int64_t waitStartFrame = 0;
    bool isExecuting = false;  // its code is running right now, and may stop the routine
    bool isStopped = false;
};
}  // namespace

static std::vector<std::unique_ptr<Entry>> entries;
static uint64_t lastNumber = 0;
static constexpr double Tolerance = 1e-5;  // absorbs rounding: 60 frames must make a second

// Runs to the next wait. This is a loop rather than nested resumes, so that thousands of awaited
// routines ending at once don't overflow the stack.
static void Step(Entry& entry) {
    entry.isExecuting = true;
    entry.condition = nullptr;
    entry.isRealTime = false;
    for (;;) {
        Routine::Handle frame = entry.top;
        frame.resume();
        if (entry.top != frame) continue;  // it awaits another routine
        if (!frame.done()) break;          // it waits
        Routine::Promise& promise = frame.promise();
        if (!promise.caller) {
            if (promise.failure) LogFailure(entry.owner.target, "a routine", promise.failure);
            entry.isStopped = true;
            break;
        }
        entry.top = promise.caller;
    }
    entry.waitStartFrame = FrameNumber();
    entry.isExecuting = false;
}

static bool IsDue(const Entry& entry) {
    if (entry.isStopped || entry.isExecuting || entry.waitStartFrame == FrameNumber()) return false;
    if (entry.condition) return true;  // Resume will check it, guarded
    return entry.wakeTime <= (entry.isRealTime ? UnscaledTime() : GameTime()) + Tolerance;
}

RoutineHandle Routines::Start(Component* owner, Routine routine) {
    if (!routine.frame) return {};
    auto entry = std::make_unique<Entry>();
    entry->routine = std::move(routine);
    entry->top = entry->routine.frame;
    entry->top.promise().running = entry.get();
    entry->owner = owner;
    entry->number = ++lastNumber;
    Entry& started = *entry;
    entries.push_back(std::move(entry));
    RoutineHandle handle{started.number};
    Step(started);
    return handle;
}

void Routines::Resume() {
    size_t count = entries.size();  // routines started meanwhile have had their first step
    for (size_t i = 0; i < count; ++i) {
        Entry& entry = *entries[i];
        if (!IsDue(entry)) continue;
        if (entry.condition) {
            bool isOver = false;
            if (!Guarded(entry.owner.target, "a routine's condition",
                         [&] { isOver = entry.condition(entry.conditionObject); }))
                entry.isStopped = true;
            if (!isOver || entry.isStopped) continue;
        }
        Step(entry);
    }
    ForgetStopped();
}

void Routines::ForgetStopped() {
    // Removed from the list first: what the routines hold may start or stop others when it is
    // destroyed.
    std::vector<std::unique_ptr<Entry>> gone;
    auto stays = [](const std::unique_ptr<Entry>& entry) {
        return !entry->isStopped || entry->isExecuting;
    };
    if (std::all_of(entries.begin(), entries.end(), stays)) return;
    auto middle = std::stable_partition(entries.begin(), entries.end(), stays);
    gone.assign(std::make_move_iterator(middle), std::make_move_iterator(entries.end()));
    entries.erase(middle, entries.end());
}

static Entry* Find(RoutineHandle handle) {
    auto before = [](const std::unique_ptr<Entry>& entry, uint64_t number) {
        return entry->number < number;
    };
    auto found = std::lower_bound(entries.begin(), entries.end(), handle.number, before);
    return found != entries.end() && (*found)->number == handle.number ? found->get() : nullptr;
}

void Routines::Stop(RoutineHandle handle) {
    if (Entry* entry = Find(handle)) entry->isStopped = true;
}

void Routines::StopAllOf(const Component* owner) {
    for (auto& entry : entries)
        if (entry->owner.target == owner) entry->isStopped = true;
}

bool Routines::IsRunning(RoutineHandle handle) {
    Entry* entry = Find(handle);
    return entry && !entry->isStopped;
}

size_t Routines::Count() {
    return entries.size();
}

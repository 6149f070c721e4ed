// Decides which components get which hooks, and in which order. Game code only uses Guarded.
#pragma once

#include <exception>
#include <vector>

#include "engine/Component.h"

void LogFailure(const Component* component, const char* what, std::exception_ptr failure);

// Runs game code that may throw: an exception is logged and ends only that call.
template <class Call>
bool Guarded(const Component* component, const char* what, Call&& call) {
    try {
        call();
        return true;
    } catch (...) {
        LogFailure(component, what, std::current_exception());
        return false;
    }
}

class Steps {
public:
    // Calls OnCreate and OnEnable on components whose object has just become active.
    static void Wake(std::vector<Component*> components);
    // Calls OnEnable or OnDisable where the component's state has changed.
    static void UpdateEnabledState(Component* component);
    static void End(Component* component);  // calls OnDisable and OnDestroy, once

    static void RunFirstFrames();  // repeats until none is due
    static void RunFrames();
    static void RunLateFrames();
    static void RunPhysicsSteps();
    static void NotifyPause(bool isPaused);
    static void NotifyQuit();

    static void ForgetDestroyed();  // drops destroyed components; call before they are freed

    // Contact hooks, on every component of the object.
    enum class ContactMoment { Begin, Stay, End };
    static void NotifyTrigger(SceneObject* object, ContactMoment moment, Collider* other);
    static void NotifyContact(SceneObject* object, ContactMoment moment, const Contact& contact);
    // Clip hooks, for animators.
    static bool NotifyRootMotion(SceneObject* object, const Vector3& motion);
    static void NotifyLimbTargets(SceneObject* object);

private:
    template <class Call>
    static void NotifyListeners(SceneObject* object, Component::HookKind kind, const char* what,
                                Call call);
    struct List;
    static List frames, lateFrames, physicsSteps;
    static void Run(List& hooks);
    static bool ComesFirst(const Component* a, const Component* b) { return a->order < b->order; }
};

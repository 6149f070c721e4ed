// Who gets which hook, and in which order. Only the frame function and the tree of objects call
// this.
#pragma once

#include <exception>
#include <vector>

#include "engine/Component.h"

void LogFailure(const Component* component, const char* what, std::exception_ptr failure);

// Runs game code that may fail: a failure ends that call, is logged, and everything else runs on.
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
    // Creation and enabled hooks of components whose object has just become active.
    static void Wake(std::vector<Component*> components);
    // Calls OnEnable or OnDisable where the component's state has changed.
    static void UpdateOnOff(Component* component);
    static void End(Component* component);  // its disabled and destroyed hooks, once

    static void RunFirstFrames();  // until none is due
    static void RunFrames();
    static void RunLateFrames();
    static void RunPhysicsSteps();
    static void TellPause(bool isPaused);
    static void TellQuit();

    static void ForgetDestroyed();  // before their memory goes

    // Contact hooks, on every component of the object.
    enum class ContactMoment { Begin, Stay, End };
    static void TellTrigger(SceneObject* object, ContactMoment moment, Collider* other);
    static void TellContact(SceneObject* object, ContactMoment moment, const Contact& contact);
    // Clip hooks, for animators.
    static bool TellRootMotion(SceneObject* object, const Vector3& motion);
    static void TellLimbTargets(SceneObject* object);

private:
    template <class Call>
    static void TellListeners(SceneObject* object, Component::StepKind kind, const char* what,
                              Call call);
    struct List;
    static List frames, lateFrames, physicsSteps;
    static void Run(List& steps);
    static bool ComesFirst(const Component* a, const Component* b) { return a->order < b->order; }
};

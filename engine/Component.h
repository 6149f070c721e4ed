// Gives a scene object its behaviour. The engine calls a component's hooks at the moments described
// below; game classes derive from Component and override the hooks they need.
#pragma once

#include <string>
#include <typeinfo>

#include "engine/Object.h"
#include "engine/Routine.h"

class Collider;
class SceneObject;
class ContentReport;
struct Contact;
struct Vector3;

class Component : public Object {
public:
    Component();
    ~Component() override;

    SceneObject* const object;  // its scene object; null only if constructed without one

    void Destroy() override;  // removes this component only; object->Destroy() removes all

    // A disabled component skips OnFirstFrame and the per-frame hooks, and nothing else.
    bool IsEnabled() const { return isEnabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const { return isOn; }
    bool HasStarted() const { return isStarted; }  // has had its first frame

    // A cached dynamic_cast: searches need thousands of them per frame.
    template <class T>
    T* As() {
        return static_cast<T*>(CastTo(typeid(T)));
    }

    // Runs the routine to its first wait. It ends with this component, or when the object is
    // deactivated. Starting one on an inactive object logs an error and does nothing.
    RoutineHandle StartRoutine(Routine routine);
    static void StopRoutine(RoutineHandle handle);
    void StopAllRoutines();

    // Calls a described operation of this component by name after some game time, and then every
    // `interval` seconds if that is above 0.
    RoutineHandle CallLater(std::string operation, float seconds, float interval = 0);

private:
    void* CastTo(const std::type_info& type);

    friend class Steps;
    friend class Scenes;
    friend class SceneObject;
    friend class TemplateCopier;

    // Lower numbers come first in every phase; ties run in order of creation. Derived classes
    // inherit the number.
    virtual int Order() const { return 0; }

    // Runs inside the call that creates the object. The creator has not set anything on it yet, but
    // all its components and children exist and hold their values from the content.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    // Called once, after the creator has set up the object and before the first OnFrame: look up
    // other objects here.
    virtual void OnFirstFrame() {}
    // Called every frame, even while the stage is paused: pausing is up to the game.
    virtual void OnFrame() { hooks &= ~FrameHook; }  // reached only if there is no override
    // Called after everything else has moved: for cameras, health bars and whatever else follows an
    // object.
    virtual void OnLateFrame() { hooks &= ~LateFrameHook; }
    // Called before each physics step.
    virtual void OnPhysicsStep() { hooks &= ~PhysicsStepHook; }

    // Called when colliders overlap, if either is a trigger and at least one has a body. The
    // argument is the other object's collider; that object may already have destroyed itself in
    // response. Disabling or destroying either side causes no exit call.
    virtual void OnTriggerEnter(Collider*) {}
    virtual void OnTriggerStay(Collider*) { hooks &= ~TriggerStayHook; }
    virtual void OnTriggerExit(Collider*) {}
    // Called for two solid colliders that touch.
    virtual void OnContactBegin(const Contact&) {}
    virtual void OnContactStay(const Contact&) {}
    virtual void OnContactEnd(const Contact&) {}

    // Passes how far the playing clip moved the figure's root in this frame, in world space.
    // Overrides that return true move the object themselves; otherwise the animator does.
    virtual bool OnRootMotion(const Vector3&) { return false; }
    // Called after the clips have posed the figure's parts: rotations set here override the clip.
    virtual void OnLimbTargets() { hooks &= ~LimbTargetsHook; }

    // Called before the object is destroyed, and whenever it is deactivated or the component is
    // disabled.
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnApplicationPause(bool) {}  // true when minimised, false when restored
    virtual void OnApplicationQuit() {}

    // Reports what is wrong with the values from the content; runs on templates, never in the game.
    virtual void CheckContent(ContentReport&) const {}

    enum HookKind : uint8_t {
        FrameHook = 1,
        LateFrameHook = 2,
        PhysicsStepHook = 4,
        TriggerStayHook = 8,
        LimbTargetsHook = 16
    };

    int order = 0;
    uint8_t hooks = 0xff;  // hooks that may be overridden; base versions clear their bit
    bool isEnabled = true;
    bool isCreated = false;  // has had OnCreate
    bool isOn = false;       // between OnEnable and OnDisable
    bool isStarted = false;  // has had OnFirstFrame
    bool isListed = false;   // is in the lists of per-frame hooks
    bool isEnded = false;    // has had OnDestroy
    bool hasRoutines = false;
};

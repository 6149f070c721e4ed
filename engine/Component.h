// What gives a scene object its behaviour: the engine calls a component's hooks at the moments told
// below. Game classes derive from this one and override the hooks they need.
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

    SceneObject* const object;  // whose component this is; null only in a template's own parts

    void Destroy() override;  // removes this component only; object->Destroy() removes all

    // A disabled component misses its first-frame and per-frame steps, and nothing else.
    bool IsEnabled() const { return isEnabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const { return isOn; }
    bool HasStarted() const { return isStarted; }  // has had its first frame

    // What dynamic_cast tells, from memory: searches ask it of thousands in each frame.
    template <class T>
    T* As() {
        return static_cast<T*>(FindPart(typeid(T)));
    }

    // Runs the routine to its first wait. It ends with this component, or when the object is
    // deactivated. Starting one on an inactive object is an error and does nothing.
    RoutineHandle StartRoutine(Routine routine);
    static void StopRoutine(RoutineHandle handle);
    void StopAllRoutines();

    // Calls a described operation of this component by its name after some game time, and then
    // again each `interval` seconds when that is above 0.
    RoutineHandle CallLater(std::string operation, float seconds, float interval = 0);

private:
    void* FindPart(const std::type_info& type);

    friend class Steps;
    friend class Scenes;
    friend class SceneObject;
    friend class TemplateCopier;

    // Lower numbers come first in every phase; equal ones in the order of their creation. Derived
    // classes inherit it.
    virtual int Order() const { return 0; }

    // Inside the call that creates the object. Its creator has not set anything on it yet, but all
    // its components and children exist and hold their values from the content.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    // Once, after the creator's settings and before the first OnFrame: look up other objects here.
    virtual void OnFirstFrame() {}
    // Every frame, also while the stage is paused: pausing is the game's business.
    virtual void OnFrame() { steps &= ~FrameStep; }  // whoever ends up in the base version has none
    // After everything else has moved: cameras, bars, numbers.
    virtual void OnLateFrame() { steps &= ~LateStep; }
    // Before each step of the bodies.
    virtual void OnPhysicsStep() { steps &= ~PhysicsStep; }

    // A volume met another collider; one of the two is a trigger and one has a body. `other` is the
    // other one's collider; its object may have destroyed itself at this very touch. Nothing is
    // told when a side is switched off or destroyed.
    virtual void OnTriggerEnter(Collider*) {}
    virtual void OnTriggerStay(Collider*) { steps &= ~StayStep; }
    virtual void OnTriggerExit(Collider*) {}
    // Two solid colliders touch.
    virtual void OnContactBegin(const Contact&) {}
    virtual void OnContactStay(const Contact&) {}
    virtual void OnContactEnd(const Contact&) {}

    // How far and how much the playing clip moved the figure's root in this frame. Whoever
    // overrides it moves the object; otherwise the animator does.
    virtual bool OnRootMotion(const Vector3&) { return false; }
    // After the clips have posed the parts: what code turns now wins over the clip.
    virtual void OnLimbTargets() { steps &= ~LimbStep; }

    // Before the object goes, and each time it is deactivated or the component disabled.
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnApplicationPause(bool) {}  // minimised or back again
    virtual void OnApplicationQuit() {}

    // Tells what is wrong with the values from the content; runs on templates, never in the game.
    virtual void CheckContent(ContentReport&) const {}

    enum StepKind : uint8_t {
        FrameStep = 1,
        LateStep = 2,
        PhysicsStep = 4,
        StayStep = 8,
        LimbStep = 16
    };

    int order = 0;
    uint8_t steps = 0xff;  // those that it has not been found to lack
    bool isEnabled = true;
    bool isCreated = false;  // has had OnCreate
    bool isOn = false;       // between OnEnable and OnDisable
    bool isStarted = false;  // has had OnFirstFrame
    bool isListed = false;   // stands in the lists of per-frame steps
    bool isEnded = false;    // has had OnDestroy
    bool hasRoutines = false;
};

// Code that accompanies a state of an animator. Described classes, named in the animator's file.
#pragma once

class Animator;

class StateBehaviour {
public:
    virtual ~StateBehaviour() = default;
    virtual void OnEnter(Animator&) {}
    virtual void OnUpdate(Animator&) {}
    virtual void OnExit(Animator&) {}
};

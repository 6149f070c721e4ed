// Code attached to an animator state. The animator's file names its class, which needs a DESCRIBE.
#pragma once

class Animator;

class StateBehaviour {
public:
    virtual ~StateBehaviour() = default;
    virtual void OnEnter(Animator&) {}
    virtual void OnUpdate(Animator&) {}
    virtual void OnExit(Animator&) {}
};

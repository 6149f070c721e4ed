// Something in a room that reacts once, when the hero touches it. It ignores him while the stage is
// paused or the player has another question to answer.
#pragma once

#include "engine/Component.h"

class Encounter : public Component {
public:
    virtual bool IsDone() const;  // touched, and its question is answered

protected:
    virtual void OnTouched() = 0;
    virtual bool CanBeTouchedBy(const Collider& other) const;  // by default, only the hero can
    static bool IsPlayerAvailable();

private:
    void OnTriggerStay(Collider* other) override;

    bool _triggered = false;
};

// Something in a room that waits for the hero to touch it, once. It does not notice him while the
// fight stands still or the player is asked something else.
#pragma once

#include "engine/Component.h"

class Encounter : public Component {
public:
    virtual bool IsDone() const;  // the hero has taken what he wanted of it

protected:
    virtual void OnTouched() = 0;
    virtual bool CanBeTouchedBy(const Collider& other) const;  // the hero
    static bool HasPlayerTime();

private:
    void OnTriggerStay(Collider* other) override;

    bool _triggered = false;
};

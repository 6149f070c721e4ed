// Blows up a while after it has been lit, as thrown sticks and dying runners do: its sign grows,
// one hears it coming, and then its volume hurts for a moment.
#pragma once

#include "engine/Component.h"

class Collider;
class DangerSign;

class Fuse : public Component {
public:
    Ref<DangerSign> GrowingIndicator;  // as wide as the blast
    Ref<Collider> Blast;               // off until then
    float Seconds = 1.2f;

    void Light();
    bool HasBurst() const { return hasBurst; }

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    Routine Burst();

    float left = 0;
    bool isLit = false, isHeard = false, hasBurst = false;
};

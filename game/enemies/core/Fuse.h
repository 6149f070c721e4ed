// Explodes a while after being lit, as thrown dynamite and dying runners do: its sign grows, a
// sound announces the blast, and then its collider does damage for a moment.
#pragma once

#include "engine/Component.h"

class Collider;
class DangerSign;

class Fuse : public Component {
public:
    Ref<DangerSign> GrowingIndicator;  // as wide as the blast
    Ref<Collider> Blast;               // disabled until it explodes
    float Seconds = 1.2f;

    void Light();
    bool HasBurst() const { return hasBurst; }

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    Routine Burst();

    float timeLeft = 0;
    bool isLit = false, hasSounded = false, hasBurst = false;
};

// A piece of a reward that is thrown onto the ground and bounces. It stays there until its thrower
// lets it fly to the players.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/animation/Curve.h"

class XP;

struct Arc {
    Vector3 from, to;
    float height = 1;
    float speed = 1;  // arcs per second
};

struct Bounces {
    Curve _HeightCurve{{{{0, 0}, {0.5f, 1, Ease::out}, {1, 0, Ease::in}}}};  // of each arc
    int _BounceCount = 2;
    float _BounceHeightFactor = 0.3f, _BounceSpeedFactor = 1.7f, _BounceDistanceFactor = 0.25f;

    float Reach() const;  // total distance, relative to the length of the first arc
};

class ThrownPiece : public Component {
public:
    static constexpr float RestingHeight = 0.5f;

    void Throw(const Arc& arc, const Bounces& bounces);
    bool HasLanded() const { return _hasLanded; }
    void LetGo();

    Ref<XP> piece;  // the part that flies to the players

protected:
    void OnCreate() override;
    void CheckContent(ContentReport& report) const override;

private:
    Routine Fly(Arc arc);

    Bounces _bounces;
    bool _hasLanded = false;
};

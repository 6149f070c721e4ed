#include "game/economy/pickups/ThrownPiece.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "game/economy/pickups/XP.h"

DESCRIBE(Bounces, void, _HeightCurve, _BounceCount, _BounceHeightFactor, _BounceSpeedFactor,
         _BounceDistanceFactor)
DESCRIBE(ThrownPiece, Component)

float Bounces::Reach() const {
    float reach = 1, step = 1;
    for (int i = 0; i < _BounceCount; ++i) reach += step *= _BounceDistanceFactor;
    return reach;
}

void ThrownPiece::CheckContent(ContentReport& report) const {
    report.Check(object->GetInChildren<XP>(true), "needs a child with an XP component");
}

void ThrownPiece::OnCreate() {
    piece = object->GetInChildren<XP>();
}

void ThrownPiece::Throw(const Arc& arc, const Bounces& bounces) {
    StopAllRoutines();
    piece->SetEnabled(false);
    _hasLanded = false;
    _bounces = bounces;
    StartRoutine(Fly(arc));
}

// Each bounce continues in the same direction. The piece may be collected in mid-air.
Routine ThrownPiece::Fly(Arc arc) {
    for (int left = _bounces._BounceCount; left >= 0; --left) {
        for (float part = 0; part <= 1; part += FrameTime() * arc.speed) {
            float height = _bounces._HeightCurve.At(part) * arc.height;
            object->SetPosition(Lerp(arc.from, arc.to, part) + Vector3::Up() * height);
            co_await NextFrame();
            if (piece->IsGathering()) co_return;
        }
        object->SetPosition(arc.to);
        Vector3 step = (arc.to - arc.from).Flat() * _bounces._BounceDistanceFactor;
        arc = {arc.to, arc.to + step, arc.height * _bounces._BounceHeightFactor,
               arc.speed * _bounces._BounceSpeedFactor};
    }
    _hasLanded = true;
}

void ThrownPiece::LetGo() {
    piece->SetEnabled(true);
    piece->EnableTrail();
}

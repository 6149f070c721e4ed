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
    for (int bouncesLeft = _bounces._BounceCount; bouncesLeft >= 0; --bouncesLeft) {
        for (float progress = 0; progress <= 1; progress += FrameTime() * arc.speed) {
            float height = _bounces._HeightCurve.At(progress) * arc.height;
            object->SetPosition(Lerp(arc.from, arc.to, progress) + Vector3::Up() * height);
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

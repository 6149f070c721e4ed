#include "game/combat/Indicator.h"

#include "engine/Scenes.h"
#include "engine/canvas/Rect.h"
#include "game/combat/Weapon.h"

DESCRIBE(Indicator, Component, IndicatorObject, IndicatorDistanceFromThumb)
DESCRIBE(IKControl, Component, arm)

void Indicator::OnFrame() {
    if (!_thumb) _thumb = Scenes::Find("Thumb");
    if (!_thumb || !IndicatorObject) return;
    if (IndicatorObject->IsActiveSelf() != IndicatorMoved)
        IndicatorObject->SetActive(IndicatorMoved);
    if (!IndicatorMoved) return;
    float pushed = Rect::Of(*_thumb)->Offset().Length() / _maxThumbMove;
    Vector3 place = IndicatorObject->LocalPosition();
    IndicatorObject->SetLocalPosition(
        {place.x, place.y, pushed * IndicatorDistanceFromThumb * 0.6f});
}

void IKControl::Refresh() {
    Weapon* weapon = object->GetInParents<Weapon>();
    leftHandObj = weapon ? weapon->LeftHandPosition : nullptr;
    ikActive = bool(leftHandObj);
}

// Arms hang down from the shoulder: that way has to point at the grip.
void IKControl::OnLimbTargets() {
    if (!ikActive || !leftHandObj || !arm) return;
    Vector3 towards = leftHandObj->Position() - arm->Position();
    if (towards.SquaredLength() > 1e-6f)
        arm->SetRotation(Quaternion::Look(towards, object->Up()) * Quaternion::Euler(-90, 0, 0));
}

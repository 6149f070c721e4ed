#include "game/combat/Indicator.h"

#include "engine/Scenes.h"
#include "engine/canvas/Rect.h"
#include "game/combat/Weapon.h"

DESCRIBE(Indicator, Component, IndicatorObject, IndicatorDistanceFromThumb)
DESCRIBE(IKControl, Component, arm, hand)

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

Ref<SceneObject> IKControl::Grip() const {
    Weapon* weapon = object->GetInParents<Weapon>();
    return weapon ? weapon->LeftHandPosition : nullptr;
}

void IKControl::Refresh() {
    leftHandObj = Grip();
    if (!arm) return;
    if (!_shoulder) _shoulder = arm->LocalPosition();
    if (!leftHandObj) arm->SetLocalPosition(*_shoulder);
}

void IKControl::OnLimbTargets() {
    if (!leftHandObj || !arm || !hand) return;
    Vector3 shoulder = arm->Parent()->ToWorld(*_shoulder);
    Vector3 toGrip = leftHandObj->Position() - shoulder;
    if (toGrip == Vector3{}) return;
    arm->SetRotation(Quaternion::Look(toGrip, object->Up()) *
                     Quaternion::Look(hand->LocalPosition()).Inverse());
    float missing = toGrip.Length() - Distance(hand->Position(), arm->Position());
    arm->SetPosition(shoulder + toGrip.Normalized() * std::min(missing, _maxShift));
}

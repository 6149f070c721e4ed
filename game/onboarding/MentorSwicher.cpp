#include "game/onboarding/MentorSwicher.h"

DESCRIBE(MentorSwicher, Component, GirlCharacter, DizCharacter, _derovPoint, _dizPoint, TurnOnDerov,
         TurnOnDiz)
DESCRIBE(MentorIKControl, IKControl)

void MentorSwicher::TurnOnDerov() {
    Show(false);
}

void MentorSwicher::TurnOnDiz() {
    Show(true);
}

void MentorSwicher::Show(bool isDiz) {
    GirlCharacter->SetActive(!isDiz);
    DizCharacter->SetActive(isDiz);
    object->Get<MentorIKControl>()->Refresh();
}

void MentorSwicher::ReleaseLeftHand() {
    _derovPoint = _dizPoint = nullptr;
    object->Get<MentorIKControl>()->Refresh();
}

Ref<SceneObject> MentorSwicher::Grip() const {
    return DizCharacter->IsActiveSelf() ? _dizPoint : _derovPoint;
}

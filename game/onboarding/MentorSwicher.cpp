#include "game/onboarding/MentorSwicher.h"

#include "engine/SceneObject.h"

DESCRIBE(MentorSwicher, Component, GirlCharacter, DizCharacter, _derovPoint, _dizPoint, TurnOnDerov,
         TurnOnDiz)
DESCRIBE(MentorIKControl, IKControl, leftHandObj)

void MentorSwicher::TurnOnDerov() {
    Show(false);
}

void MentorSwicher::TurnOnDiz() {
    Show(true);
}

void MentorSwicher::Show(bool isDiz) {
    GirlCharacter->SetActive(!isDiz);
    DizCharacter->SetActive(isDiz);
    auto* hand = object->Get<MentorIKControl>();
    hand->leftHandObj = isDiz ? _dizPoint : _derovPoint;
    hand->Refresh();
}

// The looks of the mentor and of the tutorial's partner: each is the hero whom the player has not
// chosen.
#pragma once

#include "game/combat/Indicator.h"

// Dresses its figure, head and grip, as one of the two heroes:
//     Mentor::Instance->object->Get<MentorSwicher>()->TurnOnDiz();  // the player is Derov
class MentorSwicher : public Component {
public:
    void TurnOnDerov();  // as all begin
    void TurnOnDiz();    // as Zid

private:
    void Show(bool isDiz);

    Ref<SceneObject> GirlCharacter, DizCharacter;  // what only Derov and only Zid has
    Ref<SceneObject> _derovPoint, _dizPoint;       // where the left hand holds the weapon
};

// Puts his left hand where MentorSwicher says.
class MentorIKControl : public IKControl {
public:
    Ref<SceneObject> leftHandObj;

private:
    Ref<SceneObject> Grip() const override { return leftHandObj; }
};

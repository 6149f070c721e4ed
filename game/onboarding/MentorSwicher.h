// The looks of the mentor and of the tutorial's partner: each is the hero whom the player has not
// chosen.
#pragma once

#include "engine/SceneObject.h"
#include "game/combat/Indicator.h"

// Dresses its figure, head and grip, as one of the two heroes:
//     Mentor::Instance->object->Get<MentorSwicher>()->TurnOnDiz();  // the player is Derov
class MentorSwicher : public Component {
public:
    void TurnOnDerov();  // as he begins
    void TurnOnDiz();    // as Zid
    void FreeHand();     // the left one, to wave
    Ref<SceneObject> Grip() const;

private:
    void Show(bool isDiz);

    Ref<SceneObject> GirlCharacter, DizCharacter;  // what only Derov and only Zid has
    Ref<SceneObject> _derovPoint, _dizPoint;       // where the left hand holds the weapon
};

// Puts his left hand where MentorSwicher says.
class MentorIKControl : public IKControl {
    Ref<SceneObject> Grip() const override { return object->Get<MentorSwicher>()->Grip(); }
};

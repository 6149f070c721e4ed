// The looks of the mentor and of the tutorial's partner: both appear as the hero the player hasn't
// chosen.
#pragma once

#include "engine/SceneObject.h"
#include "game/combat/Indicator.h"

// Sets the character's body, head and grip to those of one of the two heroes:
//     Mentor::Instance->object->Get<MentorSwicher>()->TurnOnDiz();  // the player is Derov
class MentorSwicher : public Component {
public:
    void TurnOnDerov();      // as Derov, the default
    void TurnOnDiz();        // as Zid
    void ReleaseLeftHand();  // takes the left hand off the weapon, to wave
    Ref<SceneObject> Grip() const;

private:
    void Show(bool isDiz);

    Ref<SceneObject> GirlCharacter, DizCharacter;  // the parts that only Derov or only Zid has
    Ref<SceneObject> _derovPoint, _dizPoint;       // where the left hand holds the weapon
};

// Puts the left hand where MentorSwicher says.
class MentorIKControl : public IKControl {
    Ref<SceneObject> Grip() const override { return object->Get<MentorSwicher>()->Grip(); }
};

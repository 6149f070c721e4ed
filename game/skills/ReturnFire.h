// Damages any enemy that hurts the owner.
#pragma once

#include "engine/Component.h"
#include "game/skills/Skill.h"

class Animator;
class Line;

class ReturnFire : public ActivatedOnHit {
public:
    ReturnFire(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void Activate(Ref<CharacterBehavior> damageDealer) override;
    float ImproveDamagePercentage = 0;  // a fraction, from equipment

private:
    float _damageToDealPercentage;  // fraction of the attacker's own damage
};

// The beam between the owner and the attacker. It follows both while it lasts.
class ReturnFireEffect : public Component {
public:
    void Activate(SceneObject& start, SceneObject& end);

protected:
    void OnFrame() override;

private:
    Ref<Line> _Line, _Line2;
    Ref<Animator> _Anim;
    Ref<SceneObject> _Point;  // where it hits
    Ref<SceneObject> startPoint, endPoint;
};

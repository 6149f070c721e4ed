// Whoever hurts the owner is hurt in turn.
#pragma once

#include "engine/Component.h"
#include "game/skills/Skill.h"

class Animator;
class Line;

class ReturnFire : public ActivatedOnHit {
public:
    ReturnFire(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void Activate(Ref<CharacterBehavior> damageDealer) override;
    float ImproveDamagePercentage = 0;  // a part of one, from equipment

private:
    float _damageToDealPercentage;  // part of what the dealer deals
};

// The beam between the two, which follows both for the moment that it lasts.
class ReturnFireEffect : public Component {
public:
    void Activate(SceneObject& start, SceneObject& end);

protected:
    void OnFrame() override;

private:
    Ref<Line> _Line, _Line2;
    Ref<Animator> _Anim;
    Ref<SceneObject> _Point;  // where it strikes
    Ref<SceneObject> startPoint, endPoint;
};

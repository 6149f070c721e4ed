// Skills that work while the two players are close together.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "game/skills/Skill.h"
#include "game/stage/sound/SoundLoop.h"

class Adrenaline : public ActivatedOnDistance {  // its owner shoots faster
public:
    Adrenaline(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void CheckDistance() override;
    void ActivateSkill() override;

private:
    void ShowRings();

    float _attackSpeedIncrease;  // extra shots per second
    Ref<SceneObject> _otherPlayer;
    Ref<SceneObject> _ownRing, _otherRing;
};

// The beam between the two players, with a light at each end.
class LightningEffectControl : public Component {
public:
    Ref<SceneObject> Owner;  // the effect is removed with its owner
    Vector3 StartPoint, EndPoint;
    Ref<SceneObject> LightningCircle, LightningCircle2, Lightning;

    void ShowBeam(bool isShown);

protected:
    void OnFrame() override;

private:
    SoundLoop _hum;
};

class Lightning : public ActivatedOnDistance {  // damages enemies between the players
public:
    Lightning(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void CheckDistance() override;
    void ActivateSkill() override;

private:
    void Strike() const;

    Ref<LightningEffectControl> _lightningEffectContorl;
    Ref<SceneObject> _otherPlayer;
    float _tickInterval, _tickIntervalReset;  // seconds until the next strike, and between two
};

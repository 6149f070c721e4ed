// Skills that work while the two players stand close together.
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

    float _attackSpeedIncrease;  // shots a second
    Ref<SceneObject> _otherPlayer;
    Ref<SceneObject> _ownRing, _otherRing;
};

// The beam between the two, with a light at each end.
class LightningEffectControl : public Component {
public:
    Ref<SceneObject> Owner;  // goes with it
    Vector3 StartPoint, EndPoint;
    Ref<SceneObject> LightningCircle, LightningCircle2, Lightning;

    void ShowBeam(bool isShown);

protected:
    void OnFrame() override;

private:
    SoundLoop _hum;
};

class Lightning : public ActivatedOnDistance {  // strikes whoever stands between them
public:
    Lightning(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void CheckDistance() override;
    void ActivateSkill() override;

private:
    void Strike() const;

    Ref<LightningEffectControl> _lightningEffectContorl;
    Ref<SceneObject> _otherPlayer;
    float _tickInterval, _tickIntervalReset;  // seconds
};

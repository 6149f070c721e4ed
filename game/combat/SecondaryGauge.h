// The gauge on a health bar that shows the charge of the character's secondary attack. It fills
// while the character runs during a fight, and resets if the character stops too early.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class Animator;
class HealthUI;
class Image;
class PlayerBehavior;
class SpecialAttacks;

class SecondaryGauge : public Component {
public:
    void OnAnimEventSound();  // called by the animation as it starts to blink

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

    virtual bool IsOn() const;
    virtual float FillSpeed() const { return FillAmountSpeedUpFactor; }
    virtual void OnCharged() {}

    float FillAmountSpeedUpFactor = 0.4f;  // fraction per second
    Vector3 signOffset{0, 0.05f, 0};       // of the effect that marks a charged character

private:
    int Order() const override { return 10; }  // after the attack has read the flags reset here
    void Charge(const SceneObject& target);
    void Reset();
    void Blink(bool isOn);

    Ref<HealthUI> HealthUIRef;
    Ref<Image> _image;
    Ref<SpecialAttacks> SpecialAttack;
    Ref<Animator> _anim;
    Ref<SceneObject> sign;
};

class SpecialAttackImage : public SecondaryGauge {  // talents make it charge faster
protected:
    float FillSpeed() const override;
};

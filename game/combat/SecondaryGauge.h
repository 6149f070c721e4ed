// The gauge on a character's bar that tells how far its secondary attack is charged. It fills while
// the character runs and enemies live, and begins anew whenever the character stops too early.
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
    void OnAnimEventSound();  // it begins to blink

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

    virtual bool IsOn() const;
    virtual float FillSpeed() const { return FillAmountSpeedUpFactor; }
    virtual void OnCharged() {}

    float FillAmountSpeedUpFactor = 0.4f;  // parts a second
    Vector3 signOffset{0, 0.05f, 0};       // of the sign that the character wears while charged

private:
    int Order() const override { return 10; }  // when the attack has seen that it must fire
    void Charge(const SceneObject& target);
    void Reset();
    void Blink(bool isOn);

    Ref<HealthUI> HealthUIRef;
    Ref<Image> _image;
    Ref<SpecialAttacks> SpecialAttack;
    Ref<Animator> _anim;
    Ref<SceneObject> sign;
};

class SpecialAttackImage : public SecondaryGauge {  // talents make it faster
protected:
    float FillSpeed() const override;
};

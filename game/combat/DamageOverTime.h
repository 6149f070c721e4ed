// Effects that last for a while. A character has at most one of each class: a second poison
// restarts the first, a second freeze is ignored.
#pragma once

#include "engine/Routine.h"
#include "game/combat/Damage.h"

class DamageOverTime : public Damage {
public:
    int DamagePerTick;
    float Interval;  // seconds until the next tick
    float Duration;  // seconds left
    float IntervalReset, DurationReset;

    void Reduce(float value) override;
    virtual void Refresh() { Duration = DurationReset; }

protected:
    DamageOverTime(int damagePerTick, float interval, float duration, DamageType type);
    virtual Color TickColor() const = 0;
    void Tick(CharacterBehavior& target, CharacterBehavior* textAt);
    void ShowPoison(SceneObject& target);
    void StartTimer(Routine timer);  // replaces the previous one
    std::shared_ptr<DamageOverTime> Self() {
        return std::static_pointer_cast<DamageOverTime>(shared_from_this());
    }

private:
    RoutineHandle _timer;  // ends the visual effect
};

class PoisonDamage : public DamageOverTime {
public:
    PoisonDamage(int damagePerTick, float interval, float duration)
        : DamageOverTime(damagePerTick, interval, duration, DamageType::POISON) {}
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override {
        Tick(target, textAt);
    }
    void ApplyDamageEffect(SceneObject& target) override;

protected:
    Color TickColor() const override { return {0.48f, 0.14f, 0.83f, 1}; }
};

// Deals extra damage once at the start.
class RangedPoisonDamage : public DamageOverTime {
public:
    RangedPoisonDamage(int baseDamage, int damagePerTick, float interval, float duration)
        : DamageOverTime(damagePerTick, interval, duration, DamageType::POISON),
          _baseDamage(baseDamage) {}
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override;
    void ApplyDamageEffect(SceneObject& target) override;

private:
    Color TickColor() const override { return {0.48f, 0.14f, 0.83f, 1}; }
    int _baseDamage;
    bool _baseDamageExecuted = false;
};

class BlazeDamage : public DamageOverTime {
public:
    BlazeDamage(int damagePerTick, float interval, float duration)
        : DamageOverTime(damagePerTick, interval, duration, DamageType::FIRE) {}
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override {
        Tick(target, textAt);
    }
    void Reduce(float value) override;
    void ApplyDamageEffect(SceneObject& target) override;

private:
    Color TickColor() const override { return {1, 0.44f, 0, 1}; }
};

// Slows the hero and the bot partner for part of its duration. Afterwards they can't be slowed
// again for a while.
class FrostDamage : public DamageOverTime {
public:
    FrostDamage(float duration, int damagePerTick, float interval, float slowDuration,
                float slowAmount);
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override;
    void Refresh() override;
    void OnRemove() override;
    void ApplyDamageEffect(SceneObject& target) override;

private:
    Color TickColor() const override { return {0, 1, 1, 1}; }
    void Slow(CharacterBehavior& target);
    void RestoreSpeed();

    float _slowDuration, _slowDurationReset;
    float _slowAmount;  // percent
    float _targetSpeed = 0;
    bool _slowExecuted = false;
    Ref<CharacterBehavior> _target;  // set while it is slowed
};

class SlowDamage : public DamageOverTime {  // for enemies
public:
    SlowDamage(float slowFraction, float duration, float tickInterval, int damagePerTick)
        : DamageOverTime(damagePerTick, tickInterval, duration, DamageType::FIRE),
          _slowAmmountPercentage(slowFraction) {}
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override;
    void Refresh() override {}
    void ApplyDamageEffect(SceneObject& target) override;

private:
    Color TickColor() const override { return {0, 1, 1, 1}; }
    float _slowAmmountPercentage;
    bool _targetSlowed = false;
    float _oldSpeed = 0, _slowedSpeed = 0;
};

class StunDamage : public Damage {
public:
    float Duration;
    void Reduce(float value) override;

protected:
    explicit StunDamage(float duration) : Duration(duration) {}
};

class FreezeDamage : public StunDamage {  // for enemies
public:
    explicit FreezeDamage(float duration) : StunDamage(duration) { Type = DamageType::ICE; }
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override;
};

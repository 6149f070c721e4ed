#include "game/skills/TimedPowerup.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/ResistancesFromAttacksComponent.h"
#include "game/services/ParticleManager.h"
#include "game/skills/InGamePowerupUIControl.h"
#include "game/skills/PowerupEffects.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/StagePause.h"
#include "game/stage/UITextControl.h"

namespace {
class QuadDamage : public TimedPowerup {  // doubles the damage, despite the name
    void Activate() override { hero->Stats()->CurrentDamage *= 2; }
    void Deactivate() override { hero->Stats()->CurrentDamage /= 2; }
};

class Regenerate : public TimedPowerup {
    static constexpr float tickInterval = 1.5f;

    void Activate() override { healAmount = RoundToInt(hero->Stats()->BaseHP * 0.1); }
    void Tick() override {
        if ((untilTick -= FrameTime()) > 0) return;
        untilTick = tickInterval;
        Heal();
    }
    void Deactivate() override { Heal(); }
    bool IsPaused() const override { return IsStagePaused(); }

    void Heal() const {
        PlayerParameters& stats = *hero->Stats();
        if (stats.CurrentHP < 1) return;  // the dead stay dead
        Sound::Play("Heal");
        stats.CurrentHP = std::clamp(stats.CurrentHP + healAmount, 0, stats.MaxHealth);
        UITextControl::ShowText(*hero, Vector3::One(), UITextControl::Gain, Text("+ ", healAmount));
        ParticleManager::ShowOn("Heal", *hero->object, 2);
    }

    float untilTick = tickInterval;
    int healAmount = 0;
};

class Giant : public TimedPowerup {
    static constexpr float resistance = 60;  // percent
    static constexpr float slowness = 1.5f;
    static constexpr DamageType resisted[] = {
        DamageType::FIRE,      DamageType::POISON,    DamageType::ICE,       DamageType::SLOW,
        DamageType::AIRBOURNE, DamageType::GROUND,    DamageType::RANGED,    DamageType::MELEE,
        DamageType::OBSTACLES, DamageType::COLLISION, DamageType::LIGHTNING, DamageType::CRITICAL};

    void Activate() override {
        ChangeResistances(resistance);
        if (auto* growth = effect ? effect->Get<GiantEffect>() : nullptr) {
            growth->Activate();
            hero->Animator->speed /= slowness;
        }
    }
    void Deactivate() override {
        ChangeResistances(-resistance);
        hero->Animator->speed = 1;
    }
    void RemoveEffect() override {
        if (auto* growth = effect ? effect->Get<GiantEffect>() : nullptr) growth->Deactivate();
    }
    void ChangeResistances(float by) const {
        auto* resistances = hero->Stats()->Resistances.Get();
        if (!resistances) return;
        for (DamageType type : resisted) {
            float& percent = resistances->Resistances[type];
            percent = std::max(0.0f, percent + by);
        }
    }
};

class Haste : public TimedPowerup {
    void Activate() override { ChangeSpeed(HasteShots, 1.2f); }
    void Deactivate() override { ChangeSpeed(-HasteShots, 1); }
    void ChangeSpeed(float extraShots, float animationSpeed) const {
        hero->Stats()->AttackSpeed += extraShots;
        hero->UpdateAttackSpeed();
        hero->Animator->speed = animationSpeed;
    }
};
}  // namespace

static std::shared_ptr<TimedPowerup> Make(InGamePowerup kind) {
    switch (kind) {
        case InGamePowerup::QuadDamage:
            return std::make_shared<QuadDamage>();
        case InGamePowerup::Regenerate:
            return std::make_shared<Regenerate>();
        case InGamePowerup::Giant:
            return std::make_shared<Giant>();
        case InGamePowerup::Haste:
            return std::make_shared<Haste>();
    }
    return nullptr;
}

std::shared_ptr<TimedPowerup> TimedPowerup::Begin(const InGamePowerupConfig& config, Player& hero) {
    std::shared_ptr<TimedPowerup> powerup = Make(config.PowerupEnum);
    powerup->kind = config.PowerupEnum;
    powerup->timer = powerup->remainingTime = std::max(config.Timer, 0.1f);
    powerup->hero = &hero;
    if (config.EffectPrefab) powerup->effect = Create(config.EffectPrefab, hero.object);
    powerup->Activate();
    return powerup;
}

bool TimedPowerup::IsPaused() const {
    return IsStagePaused() || CinematicScene::Instance;
}

void TimedPowerup::Update() {
    if (IsOver() || IsPaused()) return;
    remainingTime -= FrameTime();
    Tick();
    ShowRemainingTime();
    if (!IsOver()) return;
    Sound::Play("Back_To_Normal");
    Deactivate();
    RemoveEffect();
    if (InGamePowerupUIControl::Instance) InGamePowerupUIControl::Instance->DeactivateUI();
}

// Shrinks the bar; in the last seconds it also counts down, and the hero's effect blinks.
void TimedPowerup::ShowRemainingTime() {
    constexpr float lastSeconds = 5, blink = 0.5f;
    bool isEnding = remainingTime <= lastSeconds;
    if (auto* bar = InGamePowerupUIControl::Instance.Get()) {
        if (isEnding) bar->EnableEndAnimation();
        bar->UpdateTimerBarFill(Clamp01(remainingTime / timer));
    }
    if (!isEnding || !effect) return;
    float opacity = std::fmod(remainingTime, blink) < blink / 2 ? 0.2f : 1;
    for (ParticleEffect* particles : effect->GetAllInChildren<ParticleEffect>())
        particles->color.a = opacity;
}

void TimedPowerup::RemoveEffect() {
    if (effect) effect->Destroy();
}

#include "game/combat/DamageOverTime.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/BotPartner.h"
#include "game/services/ParticleManager.h"
#include "game/stage/GameControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(DamageOverTime, Damage)
DESCRIBE(PoisonDamage, DamageOverTime)
DESCRIBE(RangedPoisonDamage, DamageOverTime)
DESCRIBE(BlazeDamage, DamageOverTime)
DESCRIBE(FrostDamage, DamageOverTime)
DESCRIBE(SlowDamage, DamageOverTime)
DESCRIBE(StunDamage, Damage)
DESCRIBE(FreezeDamage, StunDamage)

static constexpr float TickSize = 0.5f;  // scale of a tick's number, relative to a hit's

DamageOverTime::DamageOverTime(int damagePerTick, float interval, float duration, DamageType type)
    : DamagePerTick(damagePerTick),
      Interval(interval),
      Duration(duration),
      IntervalReset(interval),
      DurationReset(duration) {
    Type = type;
}

void DamageOverTime::Reduce(float value) {
    DamagePerTick = std::max(1, RoundToInt(float(DamagePerTick) - float(DamagePerTick) * value));
    IsReduced = true;
}

void DamageOverTime::Tick(CharacterBehavior& target, CharacterBehavior* textAt) {
    Interval -= FrameTime();
    if (Interval <= 0) {
        DamageRules::ShowNumber(textAt ? *textAt : target, DamagePerTick, TickColor(), TickSize);
        if (IsExactly<Player>(target)) Sound::Play("Player_Ache");
        Duration -= IntervalReset;
        DamageRules::SubtractHealth(target, DamagePerTick);
        DamageRules::ReplicateDamage(target, DamagePerTick, true);
        Interval = IntervalReset;
    }
    if (Duration <= 0) Executed = true;
}

// The visual effect on a character while the damage lasts: one that belongs to the character, or a
// copy attached to it, at most one per anchor. Its timer runs on the particle manager, so that it
// also ends if the queue has already dropped the damage.
namespace {
struct ShownEffect {
    Ref<SceneObject> object;
    bool isOwn = false;

    void End() const {
        if (!object) return;
        if (isOwn)
            object->SetActive(false);
        else
            object->Destroy();
    }
};
}  // namespace

static ShownEffect Show(SceneObject& target, const char* name, SceneObject& anchor,
                        Vector3 offset) {
    ParticleReturnData effect = ParticleManager::GetParticle(name, target.Get<SpecificEffects>());
    if (!effect.gameObj || effect.isSpecific) return {effect.gameObj, true};
    if (anchor.FindChild(effect.gameObj->name)) {
        effect.gameObj->Destroy();
        return {};
    }
    effect.gameObj->SetParent(&anchor);
    effect.gameObj->SetLocalPosition(offset);
    return {effect.gameObj, false};
}

static bool IsPlayerSide(const SceneObject& target) {
    return target.tag == "Player" || target.tag == "PlayerCoopFake" || target.tag == "FakePlayer";
}

static SceneObject& EffectPosition(SceneObject& target) {
    auto* enemy = target.Get<EnemyParameters>();
    return enemy && enemy->EffectPosition ? *enemy->EffectPosition : target;
}

// Counts down the same Duration as the ticks do, so a visible effect shortens the damage.
static Routine CountDown(std::shared_ptr<DamageOverTime> damage, ShownEffect effect) {
    while (damage->Duration > 0) {
        if (!GameControl::Instance)
            damage->Duration = 0;
        else if (!IsStagePaused())
            damage->Duration -= FrameTime();
        co_await NextFrame();
    }
    effect.End();
}

static Routine EndWithFrost(std::shared_ptr<DamageOverTime> damage, Ref<DamageControl> queue,
                            ShownEffect effect) {
    do co_await NextFrame();
    while (damage->Duration > 0 && queue && queue->ContainsDamage<FrostDamage>());
    effect.End();
}

static Routine EndAfter(float seconds, ShownEffect effect) {
    co_await Seconds(seconds);
    effect.End();
}

void DamageOverTime::StartTimer(Routine timer) {
    ParticleManager* host = ParticleManager::Instance.Get();
    if (!host) return;
    Component::StopRoutine(_timer);
    _timer = host->StartRoutine(std::move(timer));
}

void DamageOverTime::ShowPoison(SceneObject& target) {
    bool isPlayer = IsPlayerSide(target);
    ShownEffect effect = isPlayer ? Show(target, "ToxicDamagePlayer", target, {0, 0.5f, 0})
                                  : Show(target, "ToxicDamageEnemy", EffectPosition(target), {});
    if (effect.object) StartTimer(CountDown(Self(), effect));
}

void PoisonDamage::ApplyDamageEffect(SceneObject& target) {
    ShowPoison(target);
}
void RangedPoisonDamage::ApplyDamageEffect(SceneObject& target) {
    ShowPoison(target);
}

void RangedPoisonDamage::Update(CharacterBehavior& target, CharacterBehavior* textAt) {
    if (!std::exchange(_baseDamageExecuted, true)) {
        DamageRules::ShowNumber(textAt ? *textAt : target, _baseDamage, TickColor());
        DamageRules::SubtractHealth(target, _baseDamage);
    }
    Tick(target, textAt);
}

void BlazeDamage::Reduce(float value) {
    DamagePerTick = DamageRules::ReduceAmount(DamagePerTick, value);
    IsReduced = true;
}

void BlazeDamage::ApplyDamageEffect(SceneObject& target) {
    ShownEffect effect = Show(target, "BlazeDamageEffect",
                              target.tag == "Enemy" ? EffectPosition(target) : target, {});
    if (effect.object) StartTimer(CountDown(Self(), effect));
}

FrostDamage::FrostDamage(float duration, int damagePerTick, float interval, float slowDuration,
                         float slowAmount)
    : DamageOverTime(damagePerTick, interval, duration, DamageType::ICE),
      _slowDuration(slowDuration),
      _slowDurationReset(slowDuration),
      _slowAmount(std::clamp(slowAmount, 0.0f, 95.0f)) {}  // a complete stop could not be undone

void FrostDamage::Update(CharacterBehavior& target, CharacterBehavior* textAt) {
    bool isLocal = IsExactly<Player>(target) || dynamic_cast<BotPartner*>(&target);
    if (!isLocal) Executed = true;
    if (Executed) return;
    if (!_slowExecuted) Slow(target);
    Tick(target, textAt);
    if (Executed) RestoreSpeed();  // in case the slow would outlast the frost
}

void FrostDamage::Slow(CharacterBehavior& target) {
    PlayerParameters& stats = *static_cast<PlayerBehavior&>(target).Stats();
    if (!_target) {
        if (stats.IsFrostResistant) return;
        _target = &target;
        _targetSpeed = stats.MovementSpeed *= 1 - _slowAmount / 100;
    }
    _slowDuration -= FrameTime();
    if (_slowDuration > 0) return;
    _slowDuration = _slowDurationReset;
    _slowExecuted = true;
    RestoreSpeed();
}

void FrostDamage::RestoreSpeed() {
    if (!_target) return;
    PlayerParameters& stats = *static_cast<PlayerBehavior&>(*_target).Stats();
    stats.MovementSpeed = _targetSpeed * 100 / (100 - _slowAmount);
    stats.IsFrostResistant = true;
    _target = nullptr;
}

void FrostDamage::Refresh() {
    _slowExecuted = false;
    Duration = DurationReset;
    _slowDuration = _slowDurationReset;
}

void FrostDamage::OnRemove() {
    RestoreSpeed();
    Duration = 0;
    Executed = true;
}

void FrostDamage::ApplyDamageEffect(SceneObject& target) {
    bool isPlayer = IsPlayerSide(target);
    ShownEffect effect = isPlayer ? Show(target, "SlowEffect", target, {0, 0.5f, 0})
                                  : Show(target, "SlowEffect", EffectPosition(target), {});
    if (effect.object) StartTimer(EndWithFrost(Self(), target.Get<DamageControl>(), effect));
}

void SlowDamage::Update(CharacterBehavior& target, CharacterBehavior* textAt) {
    auto& stats = static_cast<EnemyParameters&>(*target.CharacterParameters);
    if (stats.SlowResistant) Executed = true;
    if (Executed) return;
    Interval -= FrameTime();
    if (Interval <= 0) {
        Interval = IntervalReset;
        DamageRules::SubtractHealth(target, DamagePerTick);
        DamageRules::ReplicateDamage(target, DamagePerTick, true);
        DamageRules::ShowNumber(textAt ? *textAt : target, DamagePerTick, TickColor(), TickSize);
        Duration -= IntervalReset;
    }
    if (Duration > 0) {
        if (std::exchange(_targetSlowed, true)) return;
        _oldSpeed = stats.MovementSpeed;
        _slowedSpeed = stats.MovementSpeed -= stats.MovementSpeed * _slowAmmountPercentage;
        return;
    }
    stats.SlowResistant = true;
    // Some enemies set a new speed for each action, and keep it.
    if (_targetSlowed && stats.MovementSpeed == _slowedSpeed) stats.MovementSpeed = _oldSpeed;
    Executed = true;
}

void SlowDamage::ApplyDamageEffect(SceneObject& target) {
    SceneObject& anchor = target.tag == "Enemy" ? EffectPosition(target) : target;
    ShownEffect effect = Show(target, "SlowEffect", anchor, {0, 0.1f, 0});
    if (!effect.object) return;
    if (!effect.isOwn) return effect.object->DestroyAfter(Duration);
    auto* character = target.Get<CharacterBehavior>();
    if (!character || !ParticleManager::Instance) return;
    effect.object->SetParent(&anchor);
    effect.object->SetLocalPosition({0, 0.1f, 0});
    Component::StopRoutine(character->SlowTimerCoroutine);
    character->SlowTimerCoroutine =
        ParticleManager::Instance->StartRoutine(EndAfter(Duration, effect));
}

void StunDamage::Reduce(float value) {
    Duration = std::max(0.1f, Duration - Duration * value);
    IsReduced = true;
}

void FreezeDamage::Update(CharacterBehavior& target, CharacterBehavior*) {
    auto& stats = static_cast<EnemyParameters&>(*target.CharacterParameters);
    if (stats.FreezeResistant) {
        Executed = true;
        return;
    }
    Duration -= FrameTime();
    stats.State = CharacterState::Stun;
    if (Duration >= 0) return;
    stats.State = CharacterState::Move;
    stats.FreezeResistant = true;
    Executed = true;
}

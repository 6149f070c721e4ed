#include "game/combat/InstantDamage.h"

#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/CharacterParameters.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/services/ParticleManager.h"
#include "game/skills/NewBullet.h"
#include "game/stage/Roster.h"
#include "game/stage/UITextControl.h"

DESCRIBE(InstantDamage, Damage)
DESCRIBE(RangedDamage, InstantDamage)
DESCRIBE(AOERangedDamage, InstantDamage)
DESCRIBE(CollisionDamage, InstantDamage)
DESCRIBE(TrapDamage, InstantDamage)

static const Color White, Yellow{1, 0.92f, 0.016f, 1}, Red{1, 0, 0, 1};

static float Roll() {
    return Chance().Range(0.0f, 1000.0f) / 1000;
}

InstantDamage::InstantDamage(int amount, Ref<CharacterBehavior> owner, DamageType type)
    : Amount(amount), Owner(owner) {
    Type = type;
}

void InstantDamage::Reduce(float value) {
    Amount = DamageRules::ReduceAmount(Amount, value);
    IsReduced = true;
}

bool InstantDamage::TryLastChance(CharacterBehavior& target) {
    auto* player = dynamic_cast<PlayerBehavior*>(&target);
    if (!player || player->LastChance || DerivesDirectlyFrom<Player>(target))
        return false;  // a plane gets no last chance
    int& health = target.CharacterParameters->CurrentHP;
    if (Amount < health || health < 1) return false;  // not lethal, or already dead
    health = std::max(health / 2, 1);
    DamageRules::ShowWord(target, "Last_Chance", Yellow);
    player->LastChance = true;
    return Executed = true;
}

void InstantDamage::Hit(CharacterBehavior& target, CharacterBehavior* textAt, Color color) {
    DamageRules::SubtractHealth(target, Amount);
    DamageRules::ShowNumber(textAt ? *textAt : target, Amount, color);
}

int InstantDamage::CriticalAmount() const {
    return TruncateToInt(float(Amount) +
                         Owner->CharacterParameters->CriticalDamagePercentage * float(Amount));
}

static bool CanBeHeadshot(const CharacterBehavior& target) {
    const CharacterParameters& stats = *target.CharacterParameters;
    return stats.CurrentHP == stats.MaxHealth && target.object->layer != Parameters::BossLayer;
}

RangedDamage::RangedDamage(int damage, Ref<CharacterBehavior> owner, Color color)
    : InstantDamage(damage, owner, DamageType::RANGED), _color(color) {}

// The hero's dodge chance also applies to partners.
bool RangedDamage::TryDodge(CharacterBehavior& target) {
    if (!DamageRules::IsPlayerSide(&target) || !Player::Instance) return false;
    if (Player::Instance->Stats()->DodgeChance <= Roll()) return false;
    DamageRules::ShowWord(target, "Dodge", Yellow);
    if (Animator* animator = target.object->Get<Animator>()) animator->SetTrigger("Dodge");
    return true;
}

bool RangedDamage::TryHeadshot(CharacterBehavior& target, CharacterBehavior& textTarget,
                               float roll) {
    if (!DamageRules::IsPlayerSide(Owner.Get()) || !Player::Instance) return false;
    if (roll >= Player::Instance->Stats()->HeadshotChance || !CanBeHeadshot(target)) return false;
    Sound::Play("Headshot");
    DamageRules::SubtractHealth(target, target.CharacterParameters->MaxHealth);
    DamageRules::ShowWord(textTarget, "Headshot", Red);
    if (SceneObject* flash =
            ParticleManager::ShowAt("EnemyHit", target.object->Position() + Vector3{0, 0.5f, 0}))
        flash->SetLocalScale(Vector3::One() * 1.8f);
    LogInfo("HEADSHOT");
    return true;
}

void RangedDamage::Update(CharacterBehavior& target, CharacterBehavior* textAt) {
    if (Executed) return;
    CharacterBehavior& textTarget = textAt ? *textAt : target;
    Executed = true;
    if (TryLastChance(target)) return;
    float roll = Owner ? Roll() : 1;  // one roll decides both headshot and critical hit
    if (Owner && TryHeadshot(target, textTarget, roll)) return;
    int lost = Amount;
    if (Owner && roll < Owner->CharacterParameters->CriticalChance) {
        lost = CriticalAmount();
        DamageRules::SubtractHealth(target, lost);
        DamageRules::ShowNumber(textTarget, lost, Red, 1.5f);
        if (ParticleManager::Instance) ParticleManager::Instance->ActivateCameraShake();
        Sound::Play(IsExactly<Player>(*Owner) ? "Enemy_Receive_Critical"
                                              : "Player_Receive_Critical");
    } else {
        Hit(target, textAt, _color);
    }
    DamageRules::ReplicateDamage(target, lost, false);
}

AOERangedDamage::AOERangedDamage(int damage, float radius, Ref<CharacterBehavior> owner)
    : InstantDamage(damage, owner, DamageType::RANGED), _radius(radius) {}

int AOERangedDamage::HitDirectly(CharacterBehavior& target, CharacterBehavior* textAt) {
    CharacterBehavior& textTarget = textAt ? *textAt : target;
    float roll = Roll();
    bool isHero = IsExactly<Player>(*Owner);
    if (isHero && roll < Player::Instance->Stats()->HeadshotChance && CanBeHeadshot(target)) {
        DamageRules::SubtractHealth(target, target.CharacterParameters->MaxHealth);
        UITextControl::ShowText(textTarget, Vector3::One(), Red, "HEADSHOT");
        LogInfo("HEADSHOT");
        return 0;
    }
    if (roll >= Owner->CharacterParameters->CriticalChance) {
        Hit(target, textAt, White);
        return Amount;
    }
    int lost = CriticalAmount();
    DamageRules::SubtractHealth(target, lost);
    DamageRules::ShowNumber(textTarget, lost, Red, 1.5f);
    if (ParticleManager::Instance) ParticleManager::Instance->ActivateCameraShake();
    return lost;
}

void AOERangedDamage::Update(CharacterBehavior& target, CharacterBehavior* textAt) {
    if (Executed) return;
    Executed = true;
    if (TryLastChance(target)) return;
    int lost = Owner ? HitDirectly(target, textAt) : -1;
    if (lost == 0) return;
    Splash(&target);
    if (lost > 0) DamageRules::ReplicateDamage(target, lost, false);
}

void AOERangedDamage::Splash(CharacterBehavior* target) {
    if (_bullet) lastKnownPosition = _bullet->object->Position();
    if (!Roster::Present) return;
    int amount = TruncateToInt(float(Amount) * 0.3f);
    Vector3 center = target ? target->object->Position() : lastKnownPosition;
    for (auto& [enemyObject, enemy] : Roster::Present->EnemyDictionary) {
        if (!enemyObject || !enemy || enemy == target ||
            Distance(enemyObject->Position(), center) >= _radius)
            continue;
        DamageRules::SubtractHealth(*enemy, amount);
        enemy->CharacterParameters->DamageControl->FlashHealthEffect();
        DamageRules::ShowNumber(*enemy, amount, White);
    }
}

void CollisionDamage::Update(CharacterBehavior& target, CharacterBehavior* textAt) {
    if (Executed || TryLastChance(target)) return;
    Hit(target, textAt, White);
    Executed = true;
}

void TrapDamage::Update(CharacterBehavior& target, CharacterBehavior* textAt) {
    if (Executed || TryLastChance(target)) return;
    Hit(target, textAt, White);
    Sound::Play("Player_recieveDamage");
    Executed = true;
}

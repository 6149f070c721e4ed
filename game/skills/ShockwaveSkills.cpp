#include "game/skills/ShockwaveSkills.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/services/ParticleManager.h"
#include "game/stage/GameControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(Shockwaves, Skill)
DESCRIBE(FireShockwaveSkill, Shockwaves)
DESCRIBE(FrostShockwave, Shockwaves)
DESCRIBE(PoisonShockwaveSkill, Shockwaves)

SKILL(FireShockwaveSkill, Skills::FlameShockwave, SkillsID::FireShockwaveID, YES, "Fire Shockwave",
      "Deal fire damage to nearby enemies from time to time!")
SKILL(FrostShockwave, Skills::SlowShockwave, SkillsID::FrostShockwaveID, YES, "Frost Shockwave",
      "Deal freeze damage to nearby enemies from time to time!")
SKILL(PoisonShockwaveSkill, Skills::ToxicShockwave, SkillsID::ToxicShockwaveID, YES,
      "Toxic Shockwave", "Deal toxic damage to nearby enemies from time to time!")

using Numbers = GamesparksData::SkillData;

Shockwaves::Shockwaves(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : Skill(id, skillEnum, oneTimeSkill),
      TickInterval(Number(&Numbers::TickInterval, 1.2f)),
      TickReset(TickInterval),
      Radius(Number(&Numbers::Radius, 4)) {}

void Shockwaves::Update() {
    if (IsStagePaused() || (TickInterval -= FrameTime()) > 0) return;
    TickInterval = TickReset;
    Activate();
}

void Shockwaves::Activate() {
    GameControl* stage = GameControl::Instance.Get();
    if (!Owner || !stage || stage->EnemyDictionary.IsEmpty() || stage->IsPaused()) return;
    PlayEffect();
    Vector3 middle = Owner->object->Position().Flat();
    for (auto& [enemyObject, enemy] : stage->EnemyDictionary) {
        if (!enemyObject || !enemy || Distance(enemyObject->Position().Flat(), middle) > Radius)
            continue;
        Sound::Play("Enemies_recieveDamage");
        if (Owner->IsMine())
            AddDamage(*enemy, GetDamage());
        else
            GetDamage()->ApplyDamageEffect(*enemyObject);
    }
    PlaySound();
}

void Shockwaves::PlaySound() {
    Sound::Play("FireShockwave");
}

void Shockwaves::AddDamage(CharacterBehavior& target, std::shared_ptr<Damage> damage) {
    DamageControl* queue = target.CharacterParameters->DamageControl.Get();
    if (!queue) return;
    queue->AddDamage(damage, nullptr);
    damage->ApplyDamageEffect(*target.object);
}

void Shockwaves::ShowRing(const char* name) {
    SceneObject* effect = ParticleManager::GetParticle(name).gameObj.Get();
    if (!effect) return;
    effect->SetParent(Owner->object);
    effect->SetLocalPosition({});
    effect->SetLocalScale(effect->LocalScale() * Radius);
    effect->DestroyAfter(1);
}

int Shockwaves::DamagePerTick(float percentage, int damage) const {
    return TruncateToInt(percentage * (1 + ImproveDamagePercentage) / 100 * float(damage));
}

std::shared_ptr<Damage> FireShockwaveSkill::GetDamage() {
    return std::make_shared<BlazeDamage>(
        DamagePerTick(Number(&Numbers::DamageToDealPercentage, 10), Owner->Stats()->BaseDamage),
        Number(SkillsID::FlameBulletsID, &Numbers::TickInterval, 0.25f),
        Number(SkillsID::FlameBulletsID, &Numbers::Duration, 2));
}

// Damages and slows like frost bullets.
std::shared_ptr<Damage> FrostShockwave::GetDamage() {
    return std::make_shared<SlowDamage>(
        Number(SkillsID::FrostID, &Numbers::SlowAmount, 30) / 100,
        Number(SkillsID::FrostID, &Numbers::Duration, 2),
        Number(SkillsID::FrostID, &Numbers::TickInterval, 0.5f),
        DamagePerTick(Number(SkillsID::FrostID, &Numbers::DamageToDealPercentage, 15),
                      Player::Instance->Stats()->CurrentDamage));
}

std::shared_ptr<Damage> PoisonShockwaveSkill::GetDamage() {
    return std::make_shared<PoisonDamage>(
        DamagePerTick(Number(&Numbers::DamageToDealPercentage, 10), Owner->Stats()->BaseDamage),
        Number(SkillsID::ToxicBulletsID, &Numbers::TickInterval, 1),
        Number(SkillsID::ToxicBulletsID, &Numbers::Duration, 2000));
}

#include "game/skills/perks/OffencePerk.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/combat/AreaDamage.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/skills/Skill.h"
#include "game/stage/Roster.h"
#include "game/stage/StagePause.h"

DESCRIBE(OffencePerk, CloseCombatPerk, RotationSpeed, Orbs, DamageColor, ImproveDamagePercentage)
DESCRIBE(FirePerk, OffencePerk)
DESCRIBE(IcePerk, OffencePerk)
DESCRIBE(PoisonPerk, OffencePerk, DamageImprovement)

using Numbers = GamesparksData::SkillData;

void OffencePerk::OnFirstFrame() {
    object->KeepAcrossScenes();
}

void OffencePerk::OnFrame() {
    if (!UpdateVisibility(Orbs)) return;
    if (IsStagePaused())
        object->SetPosition(Target->object->Position());
    else
        Circle(RotationSpeed);
}

void OffencePerk::DoOnTrigger(Collider* other) {
    SceneObject& struck = *other->object;
    if (struck.tag != "Enemy" || !Target || !Roster::Present || IsStagePaused()) return;
    Ref<EnemyBehavior>* enemy = Roster::Present->EnemyDictionary.Find(&struck);
    if (!enemy || !*enemy || !(*enemy)->CharacterParameters->DamageControl) return;
    if (Target->IsMine()) Hurt(*(*enemy)->CharacterParameters->DamageControl);
    GetDamage()->ApplyDamageEffect(struck);
    Sound::Play("Enemies_recieveDamage");
}

void OffencePerk::Hurt(DamageControl& enemy) const {
    enemy.AddDamage(GetDamage(), nullptr);
    int half = RoundToInt(Player::Instance->Stats()->CurrentDamage * 0.5);
    enemy.AddDamage(std::make_shared<RangedDamage>(half, nullptr, DamageColor), nullptr);
}

// All elements use the percentage of frost.
int OffencePerk::PerTick(int damage, float defaultPercentage) const {
    float percentage =
        Skill::Number(SkillsID::FrostID, &Numbers::DamageToDealPercentage, defaultPercentage);
    return TruncateToInt(percentage * float(damage) / 100 * (1 + ImproveDamagePercentage));
}

std::shared_ptr<Damage> FirePerk::GetDamage() const {
    return std::make_shared<BlazeDamage>(
        PerTick(Target->CharacterParameters->BaseDamage),
        Skill::Number(SkillsID::FlameBulletsID, &Numbers::TickInterval, 0.25f),
        Skill::Number(SkillsID::FlameBulletsID, &Numbers::Duration, 2));
}

std::shared_ptr<Damage> IcePerk::GetDamage() const {
    return std::make_shared<SlowDamage>(
        Skill::Number(SkillsID::FrostID, &Numbers::SlowAmount, 30) / 100,
        Skill::Number(SkillsID::FrostID, &Numbers::Duration, 2),
        Skill::Number(SkillsID::FrostID, &Numbers::TickInterval, 0.5f),
        PerTick(Player::Instance->Stats()->CurrentDamage));
}

std::shared_ptr<Damage> PoisonPerk::GetDamage() const {
    return std::make_shared<PoisonDamage>(
        DamageImprovement + PerTick(Target->CharacterParameters->BaseDamage, 30),
        Skill::Number(SkillsID::ToxicBulletsID, &Numbers::TickInterval, 1),
        Skill::Number(SkillsID::ToxicBulletsID, &Numbers::Duration, 10000));
}

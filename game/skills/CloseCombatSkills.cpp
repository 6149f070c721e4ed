#include "game/skills/CloseCombatSkills.h"

#include "engine/Describe.h"
#include "game/combat/AreaDamage.h"
#include "game/combat/CharacterParameters.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerBehavior.h"
#include "game/skills/perks/BlastStepsPerk.h"
#include "game/skills/perks/CloseCombatPerk.h"
#include "game/stage/PrefabManager.h"

DESCRIBE(ShieldGuardSkill, CloseCombatSkill)
DESCRIBE(InvincibilityStarSkill, CloseCombatSkill)
DESCRIBE(FireCircleSkill, CloseCombatSkill)
DESCRIBE(IceCircleSkill, CloseCombatSkill)
DESCRIBE(PoisonCircleSkill, CloseCombatSkill)
DESCRIBE(BlastStepsSkill, CloseCombatSkill)
DESCRIBE(BoltCircleSkill, CloseCombatSkill)
DESCRIBE(FireSwordSkill, CloseCombatSkill)
DESCRIBE(IceSwordSkill, CloseCombatSkill)
DESCRIBE(PoisonSwordSkill, CloseCombatSkill)
DESCRIBE(BoltSwordSkill, CloseCombatSkill)
DESCRIBE(DeathBombSkill, EnemyDeathSkill)
DESCRIBE(DeathNovaSkill, EnemyDeathSkill)

SKILL(ShieldGuardSkill, Skills::Shield, SkillsID::SkilNotOnGS, YES, "Shield",
      "Shield that circles around you", CloseCombatSkillType::Shield)
SKILL(InvincibilityStarSkill, Skills::ForceField, SkillsID::ForceFieldID, YES, "Force Field",
      "Makes you invincible for a short period of time", CloseCombatSkillType::Shield)
SKILL(BlastStepsSkill, Skills::BlastSteps, SkillsID::BlastStepsID, YES, "Blast Steps",
      "You leave mines behind you that damages enemies", CloseCombatSkillType::Trail)
SKILL(PoisonCircleSkill, Skills::ToxicOrbs, SkillsID::SkilNotOnGS, YES, "Toxic Orb",
      "Toxic orbs that circle around you", CloseCombatSkillType::Orb)
SKILL(FireCircleSkill, Skills::FlameOrbs, SkillsID::SkilNotOnGS, YES, "Flame Orb",
      "Flaming orbs that circle around you", CloseCombatSkillType::Orb)
SKILL(IceCircleSkill, Skills::FrostOrbs, SkillsID::SkilNotOnGS, YES, "Frost Orb",
      "Frosty orb that circles around you", CloseCombatSkillType::Orb)

static SceneObject* PlacePerk(const Template<>& prefab, const Ref<PlayerBehavior>& target,
                              Vector3 offset = Parameters::ShieldGuardOffset,
                              SceneObject* parent = nullptr) {
    SceneObject* placed = PrefabManager::InstantiateGameObject(
        prefab, target->object->Position() + offset, {}, parent);
    if (placed) placed->Get<CloseCombatPerk>()->SetTarget(target);
    return placed;
}

void ShieldGuardSkill::ActivatePerk() {
    Perk = PlacePerk(PrefabManager::Instance->ShieldGuardPrefab, Target);
}

void InvincibilityStarSkill::ActivatePerk() {
    Perk = PlacePerk(PrefabManager::Instance->InvincibilityStarPrefab, Target,
                     Parameters::ShieldGuardOffset, Target->object);
}

void FireCircleSkill::ActivatePerk() {
    Perk = PlacePerk(PrefabManager::Instance->FireCirclePrefab, Target);
}
void IceCircleSkill::ActivatePerk() {
    Perk = PlacePerk(PrefabManager::Instance->IceCirclePrefab, Target);
}
void PoisonCircleSkill::ActivatePerk() {
    Perk = PlacePerk(PrefabManager::Instance->PoisonCirclePrefab, Target);
}

void BlastStepsSkill::ActivatePerk() {
    Perk = PrefabManager::InstantiateGameObject(PrefabManager::Instance->KillingStepsPerkPrefab,
                                                Target->object->Position(), {}, Target->object);
    auto* steps = Perk ? Perk->Get<BlastStepsPerk>() : nullptr;
    if (!steps) return;
    using Numbers = GamesparksData::SkillData;
    steps->Target = Target;
    steps->Damage = TruncateToInt(Number(&Numbers::DamageToDealPercentage, 50) / 100 *
                                  float(Target->CharacterParameters->BaseDamage));
    steps->MineInstantiationTimer = Number(&Numbers::TickInterval, 1) - IntervalImprovement;
    steps->MineLifetime = Number(&Numbers::Duration, 5) + LifetimeImprovement;
    steps->MineRadius = Number(&Numbers::Radius, 2) + RadiusImprovement;
}

void BlastStepsSkill::ImproveLifetime(float fraction) {
    float seconds = fraction * Number(&GamesparksData::SkillData::Duration, 5);
    LifetimeImprovement += seconds;
    if (Perk) Perk->Get<BlastStepsPerk>()->MineLifetime += seconds;
}

void BoltCircleSkill::ActivatePerk() {
    Perk = PlacePerk(PrefabManager::Instance->BoltCirclePrefab, Target);
}
void FireSwordSkill::ActivatePerk() {
    Perk = PlacePerk(PrefabManager::Instance->FireSwordPrefab, Target, {});
}
void IceSwordSkill::ActivatePerk() {
    Perk = PlacePerk(PrefabManager::Instance->IceSwordPrefab, Target, {});
}
void PoisonSwordSkill::ActivatePerk() {
    Perk = PlacePerk(PrefabManager::Instance->PoisonSwordPrefab, Target, {});
}
void BoltSwordSkill::ActivatePerk() {
    Perk = PlacePerk(PrefabManager::Instance->BoltSwordPrefab, Target, {});
}

void DeathBombSkill::Activate(CharacterBehavior& dying) {
    DeathBombDamage(Parameters::DeathBombDamage, Parameters::DeathBombRadius)
        .Update(dying, nullptr);
}
void DeathNovaSkill::Activate(CharacterBehavior& dying) {
    DeathNovaDamage(Parameters::NumberOfDirections).Update(dying, nullptr);
}

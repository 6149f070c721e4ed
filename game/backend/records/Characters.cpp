#include "game/backend/records/Characters.h"

#include "engine/Describe.h"

using namespace GamesparksData;

DESCRIBE(CharacterParametersData, void, ID, Damage, HP, CritChancePercentage, CritDamagePercentage,
         HeadshotChancePercentage, StrongHeartPercentage, BloodthirstPercentage,
         SmartBoostPercentage, DodgeChancePercentage, MaxDodgeChancePercentage, KnockbackTime,
         KnockbackForce, MovementSpeed, AttackSpeed)
DESCRIBE(EnemyDataParameters, void, ID, Name, HP, CriticalChance, CriticalDamagePercentage,
         SlowResistanceTime, XP, GoldToGive, HealChance)
DESCRIBE(ScaleData, void, ID, HpToScalePercentage, DamageToScalePercentage)
DESCRIBE(MultiplierData, void, ID, HealthMultiplier, DamageMultiplier)
DESCRIBE(Multiplier, void, ChapterIndex, Enemies)
DESCRIBE(DynamicDifficultyParameters, void, DifficultyLevel, Value)
DESCRIBE(AbTestParameter, void, CollectionName, DatasetID)
DESCRIBE(ABTestData, void, ID, Description, EnemyHealthMultiplier, EnemyDamageMultiplier,
         PlayerHealthMultiplier, PlayerDamageMultiplier, EnemyBulletSpeedMultiplier,
         PlayerMovementSpeedMultiplier)

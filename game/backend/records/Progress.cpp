#include "game/backend/records/Progress.h"

#include "engine/Describe.h"

using namespace GamesparksData;

DESCRIBE(PlayerLevelUpParameters, void, ID, XpParameters, DoubleLevelUp)
DESCRIBE(LevelUpParameters, void, Level, XpToNextLevel)
DESCRIBE(TalentData, void, ID, Name, Description, BaseValue, IncreasePerLevel, IncreaseType)
DESCRIBE(TalentLevelCostParameters, void, Level, Price)
DESCRIBE(TalentLayoutData, void, TalentEnum, TalentUIID)
DESCRIBE(SkillData, void, BaseDamageReduction, BaseAttackSpeedReduction, DamageToDealPercentage,
         TickInterval, Duration, DamageIncreasePercentage, AttackSpeedPercentage,
         HpIncreasePercentage, HealAmountPercentage, CriticalChanceIncreasePercentage,
         CriticalDamageIncreasePercentage, HeadshotChanceIncrease, DodgeChanceIncreasePercentage,
         SlowAmount, Radius)
DESCRIBE(SkillParameters, void, ID, Name, Description, SkillData)
DESCRIBE(PowerupColorData, void, R, G, B)
DESCRIBE(PowerupData, void, Color, ID, Tier, Description, Name, Price)
DESCRIBE(ModificatorData, void, ID, Value)
DESCRIBE(ItemUpgradeParameters, void, Level, Gold, Scrolls)

#include "game/combat/EnemyParameters.h"

#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/ScaleManager.h"
#include "game/services/InTutorial.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"

DESCRIBE(EnemyParameters, CharacterParameters, HeartDropChance, AmountOfXPToGive,
         FreezeResistanceTimer, SlowResistanceTimer, PlayerResistanceTimer, TimeForFire,
         RadiusForFireToSpawn, CentarForRadiusOfExplosion, FireEffectPosition, DeathEffect,
         ReinstantiateHP, EnemyName, EffectPosition)

// Returns the health from the backend's tables, scaled for the enemy's chapter but not for the
// room. Used for rooms opened by name and for tests, which have no backend.
static int HealthInTables(int id) {
    double health = 0;
    for (const Json& row : (*Content::Read("backend", "EnemyParameters"))["Parameters"].Items())
        if (row["ID"].Int() == id) health = row["HP"].Number();
    const Json& chapters = *Content::Read("backend", "EnemyHealthDamageMultiplier");
    for (const Json& chapter : chapters["Multipliers"].Items())
        for (const Json& enemy : chapter["Enemies"].Items())
            if (enemy["ID"].Int() == id) health *= enemy["HealthMultiplier"].Number();
    return int(std::lround(health));
}

void EnemyParameters::OnCreate() {
    if (ID != 0) {
        if (IsSignedIn() && !IsInTutorial())
            FillFromTable();
        else if (MaxHealth == 0)
            MaxHealth = HealthInTables(ID);
        BaseDamage = CurrentDamage;
        ScaleManager::ScaleEnemy(*this);
        if (GameControl::Instance) GameControl::Instance->ScaleEnemy(*this);
    }
    CollisionDamage = CurrentDamage;
    CharacterParameters::OnCreate();
}

void EnemyParameters::FillFromTable() {
    auto found = GamesparksData::EnemyDataGS.find(ID);
    if (found == GamesparksData::EnemyDataGS.end())
        return LogError("the backend has no enemy with the ID ", ID, ": ", object->name,
                        " keeps its template's values");
    const GamesparksData::EnemyDataParameters& row = found->second;
    EnemyName = row.Name;
    MaxHealth = row.HP;
    AmountOfXPToGive = row.XP;
    AmountOfGoldToGive = row.GoldToGive;
    CriticalChance = row.CriticalChance / 100;
    CriticalDamagePercentage = row.CriticalDamagePercentage / 100;
    SlowResistanceTimer = row.SlowResistanceTime;
    HeartDropChance = row.HealChance;
    CurrentDamage = SceneControl::EnemyBaseDamage;
}

void EnemyParameters::OnFirstFrame() {
    if (MaxHealth < 1) OnCreate();
    // A CurrentHP below 0 is damage that the partner's client has already reported.
    if (!ReinstantiateHP) CurrentHP = MaxHealth + std::min(CurrentHP, 0);
    ParametersInitialized = MaxHealth >= 1;
    if (!ParametersInitialized) LogError(object->name, " has no health, so it does nothing");
    _freezeResistanceTimerReset = FreezeResistanceTimer;
    _slowResistanceTimerReset = SlowResistanceTimer;
    _resetPlayerResistance = PlayerResistanceTimer;
    _ResetTimeForFire = TimeForFire;
}

static void CountDown(bool& isResistant, float& timer, float start) {
    if (!isResistant || (timer -= FrameTime()) > 0) return;
    isResistant = false;
    timer = start;
}

void EnemyParameters::OnFrame() {
    CountDown(FreezeResistant, FreezeResistanceTimer, _freezeResistanceTimerReset);
    CountDown(SlowResistant, SlowResistanceTimer, _slowResistanceTimerReset);
    CountDown(PlayerIsHit, PlayerResistanceTimer, _resetPlayerResistance);
}

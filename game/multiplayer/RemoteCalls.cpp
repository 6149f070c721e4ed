#include "game/multiplayer/RemoteCalls.h"

#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/Steps.h"
#include "game/multiplayer/NetworkView.h"

// Classes and the operations that other clients may call on them. The names are a protocol; their
// spelling stays.
struct Receivers {
    const char *className, *operations;
};
static const Receivers fromAnybody[] = {
    {"PlayerObservable",
     "DisableFakePlayerTakeDamage DoOnDeathRPC EnableFakePlayerTakeDamage "
     "EnableInvincibilityShield HideReviveScreen InitializeLevelParameters "
     "InstantiateInvincibilityStarFake "
     "MaxHPInstantiante OnReviveRPC RPCForReviveAFriend SendAttackSpeed "
     "SendNameAndColorMultiplayerData SendRequestForRevive "
     "SendSkillEnum SetPlayerPosition SetShoot ShowDeathScreen ShowReviveScreen "
     "ShowVictoryScreen SpinnerWheelRewardSkillEffect "
     "SyncBothClickOnRevive SyncLittleGrasshopperCount"},
    {"GameManagerForMultiplayer",
     "AttackAuraTalent HideLevelUpPanel LevelUpHandshake "
     "MaxHPAuraTalent OtherPlayerReceiveLoadRPC ReceiveAvailabilityStatus "
     "SendSelectedLevelUp ShowChoseTimer StartFakeFadeAnim SyncAppFocus SyncBlastStepSkill "
     "SyncFakeFadeAnimFinish SyncMultipleLEvelUpScrre "
     "SyncNoMoreRevivesLeft SyncPauseLevelLoad"},
    {"PlayerItemController", "ShowVisibleItem"},
    {"SharedWheels", "FinishWithSpinnerWheel SyncShowSpinnerWheel"},
    {"SharedCartWaves", "InitializeLevelParametersForWavecartDefence TriggeredWaveCartDefence"},
    {"CoopStatsController",
     "IncreaseMeleeResistanceCoop IncreasePlayerAttackSpeedByPercentage "
     "IncreasePlayerDamageByPercentage IncreaseRangedResistanceCoop"},
    {"LastManStantingNetworking", "ReadySyncReceive"},
    {"CharacterBehavior", "ShowText"},
    {"DamageControl", "DealDamage"},
    {"EnemyBehavior", "DoOnDeathRemote"},
    {"Drone", "SyncStopRotatingBodyXAxis"},
};

// What moves enemies comes from the client that runs them, and so do waves and level-ups.
static const Receivers fromMaster[] = {
    {"PlayerObservable", "SendFakePlayerCurrentHP"},
    {"GameManagerForMultiplayer", "RequestLevelUpStatus ShowLevelUpScreen SyncBossRandomIndex"},
    {"SharedWheels", "SyncSpinnerWheel"},
    {"SharedCartWaves", "SpawnNextWaveSituation"},
    {"LastManStantingNetworking", "GameStartTimestampSend"},
    {"EnemyInstantiationContoller", "InitializaEnemyParameters"},
    {"Angel", "AssignItemsMultiplayer"},
    {"EnemyBehavior", "JoinRemote SyncEnemyBullet SyncHealDropChance"},
    {"Bomberman", "SyncRotateBody"},
    {"CactusEnemy", "SyncCactusDrawLine SyncTerraSoundMove SyncTerraStopDrawLine"},
    {"Drone",
     "AttackEffect SyncStartRotatingBodyXAxis SyncStopStrafeingRPC "
     "SyncStrafeingStartRPC"},
    {"FireEnemy", "SyncPepperAttack SyncPepperCharge SyncPepperMove SyncStopPepperAttack"},
    {"Grasshopper", "SuncStartJump SyncGrasshopperMove"},
    {"Mortar", "SyncCanonMoveRPC SyncMortarRotateMovement"},
    {"MummyFlyEnemy", "SyncBallDerAttackAnim SyncBallDerFireBall"},
    {"SlimeNewSC", "SyncRushTilt"},
    {"SnakeEnemy", "SyncPoskokAttack SyncPoskokMove"},
    {"SniperEnemy", "SetIsAming SyncBullet"},
    {"SpiderEnemy", "SyncBettyMove"},
    {"StormEnemySc",
     "SyncInstantiationOfBombDrops SyncRotationgBody "
     "SyncTerraPriestPedestalIndikatorSound"},
    {"Tank", "DisableBoolVariabvle SyncTopPartMovement"},
    {"TornadoEnemy", "SyncRotateBody"},
    {"WormEnemy", "SyncIsHidden SyncWormMove"},
    {"Chapter_03BatEnemy", "SyncBatSound"},
    {"Chapter_03BomberEnemy", "SyncBomberEnemyAttack"},
    {"Chapter_03LittleBatEnemy", "SyncLittleBatEnemySpawn SyncLittleBatSound"},
    {"Chapter_04EnemyOne", "InstantiateBullet"},
    {"Chapter_04EnemyTwo", "InstantiateBullet"},
    {"Chapter_04EnemyThree", "InstantiateBullet"},
    {"Chapter_04EnemyFour", "InstantiateBullet"},
    {"Chapter_04EnemyFive", "InstantiateBullet StartTrashSearching"},
    {"Chapter_04EnemySix", "InstantiateJumpSpot"},
    {"Chapter_04EnemySeven", "InstantiatePoop"},
    {"Chapter_04EnemyNine", "SyncShootFrisbee"},
    {"ChargerEnemy", "SyncChargerJump SyncChargerSparkAndSound"},
    {"DrillEnemy", "SyncDrillEnemyAttack SyncDrillEnemySpawn SyncDrillSound SyncHpBarShowHide"},
    {"RockTrollEnemy", "SyncTrollTarget"},
    {"ApeBoss",
     "RPCForRocketAttack SyncAttackIndicator SyncMountainAttackRPC "
     "SyncShockWaweAttackDOWN SyncShockWaweAttackUP SyncStartLaserAttackRPC "
     "SyncStartLaserCharger SyncStopLaserAttackRPC SyncStopLaserCharger"},
    {"BombermanBoss", "SyncBoomerBossAttack SyncRotateCanon"},
    {"EnemySpliter", "SyncBossHealthBar"},
    {"GrasshopperBoss",
     "SyncBulletForInstantiate SyncGrasshopperBossAtacks SyncHopperBossShootChargeEffect "
     "SyncTarget"},
    {"PlantBossEnemy", "ZudirBossSyncMove SyncPlantBossAttacks"},
    {"TankBoss", "ActivateThrusterEffect SyncOpenCloseDoor SyncRocket"},
    {"CactusBoss",
     "SyncLineAttack SyncLineTriggerAnim SyncShotAttack SyncZoVazaChargeShoot "
     "SyncZoVazaJumpIndicatorShow"},
    {"FighterBoss", "SyncBombingAttack SyncRotatingAttack SyncSound"},
    {"QueenVezeBoss", "SyncQueenBulletAttack SyncQueenCorners SyncQueenInstantiation"},
    {"VivivuBoss", "SyncVivivuBombAttack SyncVivivuRockAttack SyncVivivuSounds SyncVivivuTurnOn"},
    {"TornadoBoss",
     "SyncCircleTornadoAttack SyncForwardTornadoAttack SyncForwardTornadoIndicator "
     "SyncRotatingTornadoAttack"},
    {"WormEnemyBoss", "SyncAnimAttack SyncAtackType SyncIsHiddenForBossWorm SyncWormBossMove"},
    {"BearBoss", "SyncVoreBossTNTAttack SyncVoreSoudns SyncVoreTrap"},
    {"Chapter_03BomberBossEnemy", "SyncBomberBossParabolRocket"},
    {"Chapter_04BossOne",
     "SyncHorizontalBombAttack SyncJump SyncJumpStampAttack SyncVerticalBombAttack"},
    {"Chapter_04BossTwo", "SyncSprayedAttack SyncThrowAttack SyncWallAttack"},
    {"Chapter_04BossThree", "SyncForwardAttack SyncPowerUpAttack SyncSpinAttack"},
    {"Chapter_04BossMain", "SyncAttack"},
    {"Chapter_04BossFourPlane", "SyncSpawnCornerBullets"},
    {"Chapter_04BossFourPlaneOne", "SyncPoopAttack"},
    {"Chapter_04BossFourPlaneTwo", "SyncPlaneTwoShooting"},
    {"ChargerBoss", "SyncChargerBossEffects SyncChargerBossIndicatorMove"},
    {"DrillBossEnemy",
     "SyncDrillBossAttack SyncDrillBossBodyRotate SyncDrillBossChargerLaser "
     "SyncDrillBossHide SyncDrillBossIndicators SyncDrillBossLaserAttack "
     "SyncDrillBossTarget SyncDrillSound SyncDrullBossSound"},
    {"RockTrollBossEnemy",
     "SyncRockTrollBossRollAtack SyncRockTrollBossSpiralAttack "
     "SyncRockTrollBossTarget"},
};

struct Receiver {
    std::string_view className;
    bool isFromMaster;
};
using ReceiverTable = std::unordered_multimap<std::string_view, Receiver>;  // by operation

static void Enter(ReceiverTable& table, const Receivers& row, bool isFromMaster) {
    for (std::string_view rest = row.operations; !rest.empty();) {
        size_t end = std::min(rest.find(' '), rest.size());
        table.emplace(rest.substr(0, end), Receiver{row.className, isFromMaster});
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
}

static const Receiver* FindReceiver(const ClassInfo& of, std::string_view name) {
    static const ReceiverTable table = [] {
        ReceiverTable made;
        for (const Receivers& row : fromAnybody) Enter(made, row, false);
        for (const Receivers& row : fromMaster) Enter(made, row, true);
        return made;
    }();
    auto [first, last] = table.equal_range(name);
    for (; first != last; ++first)
        if (of.Is(first->second.className)) return &first->second;
    return nullptr;
}

static bool IsSound(const Value& value) {
    if (auto* held = value.As<double>()) return std::isfinite(*held);
    if (auto* held = value.As<Vector3>())
        return std::isfinite(held->x) && std::isfinite(held->y) && std::isfinite(held->z);
    if (auto* held = value.As<Quaternion>())
        return std::abs(held->x * held->x + held->y * held->y + held->z * held->z +
                        held->w * held->w - 1) < 0.01f;
    if (auto* held = value.As<Values>()) return RemoteCalls::AreSound(*held);
    return true;
}

bool RemoteCalls::AreSound(const Values& values) {
    return std::all_of(values.begin(), values.end(), IsSound);
}

bool RemoteCalls::IsPlain(const std::string& text) {
    constexpr size_t longest = 80;  // bytes
    if (text.size() <= longest && text.find_first_of("<>\n") == text.npos) return true;
    LogWarning("the partner has sent a text that cannot be shown");
    return false;
}

RemoteCall RemoteCalls::Find(const NetworkView& view, std::string_view name) {
    for (Component* component : view.object->Components()) {
        const ClassInfo* info = component->IsAlive() ? ClassOf(*component) : nullptr;
        const Receiver* receiver = info ? FindReceiver(*info, name) : nullptr;
        const Member* operation = receiver ? info->Find(name) : nullptr;
        if (operation && operation->call) return {component, operation, receiver->isFromMaster};
    }
    return {};
}

bool RemoteCalls::Fit(const RemoteCall& call, const Values& values) {
    return call.operation && call.operation->fits(values) && AreSound(values);
}

void RemoteCalls::Run(const NetworkView& view, const std::string& name, const Values& values,
                      int sender, bool isFromMaster) {
    RemoteCall call = Find(view, name);
    if (!call.receiver) return;
    if (call.isFromMaster && !isFromMaster)
        return LogWarning("Only the room's master may call ", name, " on ", view.object->name);
    if (!Fit(call, values))
        return LogError(name, " was called on ", view.object->name, " with values that don't fit");
    int before = std::exchange(runningFor, sender);
    Guarded(call.receiver, call.operation->name.data(),
            [&] { Call(*call.receiver, name, values); });
    runningFor = before;
}

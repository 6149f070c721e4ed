// Enumerations shared by several parts of the game. Backend records store them as numbers, requests
// send them by name. Note that in GamePause, OneTimeSkill and OverObstacleMove, yes is 0.
#pragma once

namespace Enumerations {
// Run and stage
enum class GamePause { YES = 0, NO = 1 };
enum class GameState { Multiplayer = 0, SinglePlayer = 1 };
enum class SegmentInformation { Lose = 0, Won = 1 };
enum class BonusLevelType { Regular = 0, Epic = 1 };
enum class BlessingRandomGet { Totem = 0, SpecialSkill = 1, WatchAd = 2, Empty = 3 };
enum class ObjectsOnScene { None = 0, Wall = 1, Obstacle = 2, Water = 3 };
enum class OverObstacleMove { Yes = 0, No = 1 };
enum class FrameType { Start = 0, Mid = 1, End = 2, Ground = 3 };
enum class WeatherType {
    Day = 0,
    Dusk = 1,
    Night = 2,
    DayRain = 3,
    DuskRain = 4,
    NightRain = 5,
    TempleDay = 6,
    TempleDusk = 7,
    TempleNight = 8
};
enum class NavmeshSurfaceType { Level = 0, Prefab = 1 };
enum class SpikesDirection { GoUp = 0, GoDown = 1 };
enum class FireTotemAttackState { TimeInterval = 0, OnDistance = 1 };
enum class GraphicsQuality { Ultra = 0, High = 1, Medium = 2, Low = 3, Custom = 4, VeryLow = 5 };

// Characters
enum class CharacterState { Move = 0, Attack = 1, Stun = 2, Stop = 3, Hover = 4, Knockback = 5 };
enum class EnemyMovementDirection { NormalMove = 0, DiagonalMove = 1, AllDirections = 2 };
enum class TypeOfThreat { ColisionThreat = 0, StrateBulletThreat = 1, OnPointDamageThreat = 2 };
enum class FakeCoopPlayerState { Idle = 0, Move = 1, Attack = 2, Death = 3 };
enum class EnemyVisibility { Visible = 0, Unvisible = 1, NoEnemy = 2 };
enum class MatchmakingType { Random = 0, Gamesparks = 1 };

// Skills and modifiers
enum class OneTimeSkill { YES = 0, NO = 1 };
enum class CloseCombatSkillType { Shield = 0, Orb = 1, Trail = 2 };
enum class SkillType { Offensive = 0, Defensive = 1, Coop = 2 };
enum class InGamePowerup { QuadDamage = 0, Regenerate = 1, Giant = 2, Haste = 3 };
enum class PowerUps {
    ExtraLife = 0,
    DoubleHP = 1,
    WeaponPower = 2,
    FlameBullets = 3,
    Ricochet = 4,
    DoubleBarrel = 5,
    ReviveRune = 6
};
enum class Modificators {
    EnemyHandicap = 0,
    PlayerBuff = 1,
    EnergyRefund = 2,
    EnergyReward = 3,
    DoubleLevelUp = 4,
    DoubleXP = 5,
    PlayerExtraLife = 6,
    Crate = 7
};
enum class ModificatorType { Player = 0, Enemy = 1, Instant = 2, EndGame = 3 };

// Items and rewards
enum class CurrencyType { Diamond = 0, Coins = 1, Energy = 2, ReviveRune = 3, Ticket = 4 };
enum class EventCurrency { Diamonds = 0, Coins = 1, Energy = 2 };
enum class GenericRewardType {
    Diamond = 0,
    Coin = 1,
    Energy = 2,
    Skill = 3,
    Blueprint = 4,
    Item = 5,
    CommonChestKey = 6,
    EpicCrateKey = 7,
    AngelSkill = 8,
    Heal = 9,
    BadPortal = 10,
    EpicBadPortal = 11,
    GoodPortal = 12,
    EpicCrate = 13,
    NecklaceBlueprint = 14,
    GlovesBlueprint = 15,
    WeaponBlueprint = 16,
    ArmorBlueprint = 17,
    HelmetBlueprint = 18,
    LegsBlueprint = 19,
    Experience = 20,
    Ticket = 21,
    ReviveRune = 22,
    CommonCrate = 23
};
enum class RewardType {
    Skill = 0,
    Coin = 1,
    Diamond = 2,
    AngelSkill = 3,
    Heal = 4,
    GoodPortal = 5,
    BadPortal = 6,
    BadPortalEpic = 7
};
enum class RewardTypeEventCrate { Diamond = 0, Coin = 1, Scroll = 2, Item = 3 };
enum class RewardEnum { Coin = 0, XP = 1, Gem = 2 };
enum class SpinningWheelType {
    CoinAndSkill = 0,
    CoinAndDiamond = 1,
    HealAndSkill = 2,
    PortalAndOther = 3,
    MenuSpinningWheel = 4,
    PortalAndSkill = 5
};
enum class ChapterSpinnerWheelType { Chapter_1 = 0, Chapter_2 = 1 };
enum class CrateType { Common = 0, Epic = 1 };
enum class ChestType { COMMON = 0, EPIC = 1 };
enum class ItemEquipmentType { HEAD = 0, HANDS = 1, NECKLACE = 2, CHEST = 3, LEGS = 4, WEAPON = 5 };
enum class ItemRarity { COMMON = 0, RARE = 1, EPIC = 2, LEGENDARY = 3, UNIQUE = 4 };
enum class ItemEquipmentTransformType {
    HEAD = 0,
    HAND_LEFT = 1,
    HAND_RIGHT = 2,
    FOOT_LEFT = 3,
    FOOT_RIGHT = 4,
    CHEST = 5,
    LEG_LEFT = 6,
    LEG_RIGHT = 7,
    WEAPON_LEFT = 8,
    WEAPON_RIGHT = 9
};
enum class RewardStatus { Inactive = 0, ReadyToCollect = 1, Collected = 2 };
enum class DailyQuestStatus { InProgress = 0, QuestDone = 1, RewardCollected = 2 };
enum class DailyGiftRewardStatus { Locked = 0, Unlocked = 1, Collected = 2 };
enum class TalentIncreaseType { Flat = 0, Percentage = 1 };

// Menu and services
enum class MenuCameraType { MAP = 0, UI = 1, BACKGROUND = 2 };
enum class MomentType { ButtonClick = 0, AfterReward = 1, BeforeReward = 2, FinishAllStages = 3 };
enum class StageState { Locked = 0, Selected = 1, Playable = 2 };
enum class StageType { Regular = 0, Waves = 1 };
enum class WorldMapName {
    Jungle = 0,
    Desert = 1,
    Snow = 2,
    City = 3,
    Space = 4,
    Jungle_2 = 5,
    Desert_2 = 6,
    Snow_2 = 7,
    City_2 = 8
};
enum class CloseWay { Time = 0, EnemyDefeat = 1, Distance = 2, Nothing = 3 };
enum class HoSpeaksInTutorial { Nobady = 0, Mentor = 1, Player = 2 };
enum class TutorialDescriptionType { None = 0, AllEnemiesDefeat = 1, SpecialAttackUse = 2 };
enum class ConnectToServiceType {
    GOOGLE_PLAY_OR_GAME_CENTER = 0,
    FACEBOOK = 1,
    APPLE_SIGN_IN = 2,
    NONE = 3
};
enum class MessageResponse { OK = 0, NO = 1, CLOSED = 2, RATED = 3 };
enum class Platform { IOS = 0, Android = 1 };
enum class EventType { PVP = 0, LastManStanding = 1 };

// Boss attacks
enum class PlantBossAttackTypes {
    FiveBulletsAttack = 0,
    SevenBulletsAttack = 1,
    RandomBulletsAttack = 2
};
enum class ApeBossAttackTypes {
    RocketAttack = 0,
    LaserAttack = 1,
    ShockWaveAttack = 2,
    MountainAttack = 3
};
enum class BoomerBossAttackTypes {
    DropMineBlast = 0,
    DropMineShrapnel = 1,
    ThreeBulletsAttack = 2
};
enum class CactusBossAttackTypes { LineAttack = 0, JumpAttack = 1, ShootAttack = 2 };
enum class QueenVezeAttackTypes { BulletAttack = 0, SwarmAttack = 1, SpawnSwarmAttack = 2 };
enum class FighterBossAttackTypes {
    RichochetAttack = 0,
    RotatingAttack = 1,
    BombingAttack = 2,
    WallSprayedAttack = 3
};
enum class WormBossAttackTypes {
    ThreeBulletsAttack = 0,
    FourBulletsAttack = 1,
    RandomBulletsAttack = 2,
    ParobalAttack = 3
};
enum class VivivuBossAttackTypes {
    OnPlayerPositionAttack = 0,
    StretchingAttack = 1,
    SprayingBombAttack = 2,
    FiringAttack = 3,
    DroperAttack = 4
};
enum class TornadoBossAttackTypes { RotatingTornado = 0, CircleTornado = 1, ForwardTornado = 2 };
enum class BearBossAttackTypes {
    TntAttack = 0,
    PickaxeAttack = 1,
    TrapAttack = 2,
    FollowAttack = 3
};
enum class RockTrollBossAttackTypes { RapidAttack = 0, SpiralAttack = 1, RocketAttack = 2 };
enum class ChargerBossAttackTypes { ChargeAttack = 0, BouncyChargeAttack = 1, JumpAttack = 2 };
enum class Chapter_03BomberBossAttackTypes {
    RandomBulletsStraightAttack = 0,
    RandomBulletsDiagonalAttack = 1,
    DoubleAttack = 2
};
enum class DrillBossAttackTypes { SpawnAttack = 0, DrillAttack = 1, ShootAttack = 2 };
enum class Ch_04BossOneAttackTypes {
    JumpAttack = 0,
    VerticalBombAttack = 1,
    HorizontalBombAttack = 2
};
enum class Ch_04BossFourAttackTypes { CornerAttack = 0, SeparatelyAttack = 1, CircleAttack = 2 };
enum class Ch_04BossMainAttackTypes {
    SplitAttack = 0,
    BoomerangAttack = 1,
    GunAttack = 2,
    WhistleAttack = 3
};
enum class Ch_04BossTwoAttackTypes { SprayedAttack = 0, WallAttack = 1, DropedAttack = 2 };
enum class Ch_04BossThreeAttackTypes { CircleAttack = 0, ForwardAttack = 1, DropedAttack = 2 };

// Skills and damage
enum class Skills {
    Shield = 0,
    ForceField = 1,
    Heal = 2,
    FlameBullet = 3,
    Ricochet = 4,
    BouncyWall = 5,
    BurstMode = 6,
    DoubleBarrel = 7,
    SprayAndPray = 8,
    WeaponPowerMajor = 9,
    WeaponPowerMinor = 10,
    MaxHP = 11,
    Lifesteal = 12,
    CriticalHitMajor = 13,
    CriticalHitMinor = 14,
    Headshot = 15,
    RateOfFireMajor = 16,
    RateOfFireMinor = 17,
    FrostBullet = 18,
    FlameShockwave = 19,
    SlowShockwave = 20,
    Dodge = 21,
    Adrenaline = 22,
    Lightning = 23,
    BlastSteps = 24,
    ReturnFire = 25,
    ToxicBullet = 26,
    ToxicOrbs = 27,
    ToxicShockwave = 28,
    FlameOrbs = 29,
    FrostOrbs = 30
};
enum class DevilSkills {
    ExtraLife = 0,
    Multishot = 1,
    FrontBullet = 2,
    AttackBoostMajor = 3,
    AttackSpeedMajor = 4,
    CritChanceMajor = 5,
    ShieldGuard = 6
};
enum class Talents {
    MaxHP = 0,
    Attack = 1,
    Recover = 2,
    CollisionResistance = 3,
    AttackSpeed = 4,
    LevelUpHeal = 5,
    EnhanceEquipment = 6,
    TimeReward = 7,
    Glory = 8,
    MovementSpeed = 9,
    SecondaryAttackPower = 10,
    SecondaryAttackCharge = 11
};
enum class DamageType {
    FIRE = 0,
    POISON = 1,
    ICE = 2,
    SLOW = 3,
    AIRBOURNE = 4,
    GROUND = 5,
    RANGED = 6,
    MELEE = 7,
    OBSTACLES = 8,
    COLLISION = 9,
    LIGHTNING = 10,
    CRITICAL = 11
};

// Settings, and languages as named in the profile and the string table
enum class DropDownType { Quality = 0, Video = 1, Resolution = 2 };
enum class LanguageCodes {
    EN = 0,
    FR = 1,
    ES = 2,
    ESLA = 3,
    PT = 4,
    PTB = 5,
    DE = 6,
    IT = 7,
    RU = 8,
    CN = 9,
    JP = 10,
    KR = 11,
    TR = 12,
    RS = 13
};

}  // namespace Enumerations

using namespace Enumerations;

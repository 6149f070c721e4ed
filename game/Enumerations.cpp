#include "game/Enumerations.h"

#include "engine/Describe.h"

DESCRIBE_ENUM(GamePause, YES, NO)
DESCRIBE_ENUM(GameState, Multiplayer, SinglePlayer)
DESCRIBE_ENUM(SegmentInformation, Lose, Won)
DESCRIBE_ENUM(BonusLevelType, Regular, Epic)
DESCRIBE_ENUM(BlessingRandomGet, Totem, SpecialSkill, WatchAd, Empty)
DESCRIBE_ENUM(ObjectsOnScene, None, Wall, Obstacle, Water)
DESCRIBE_ENUM(OverObstacleMove, Yes, No)
DESCRIBE_ENUM(FrameType, Start, Mid, End, Ground)
DESCRIBE_ENUM(WeatherType, Day, Dusk, Night, DayRain, DuskRain, NightRain, TempleDay, TempleDusk,
              TempleNight)
DESCRIBE_ENUM(NavmeshSurfaceType, Level, Prefab)
DESCRIBE_ENUM(SpikesDirection, GoUp, GoDown)
DESCRIBE_ENUM(FireTotemAttackState, TimeInterval, OnDistance)
DESCRIBE_ENUM(GraphicsQuality, Ultra, High, Medium, Low, Custom, VeryLow)
DESCRIBE_ENUM(CharacterState, Move, Attack, Stun, Stop, Hover, Knockback)
DESCRIBE_ENUM(EnemyMovementDirection, NormalMove, DiagonalMove, AllDirections)
DESCRIBE_ENUM(TypeOfThreat, ColisionThreat, StrateBulletThreat, OnPointDamageThreat)
DESCRIBE_ENUM(FakeCoopPlayerState, Idle, Move, Attack, Death)
DESCRIBE_ENUM(EnemyVisibility, Visible, Unvisible, NoEnemy)
DESCRIBE_ENUM(MatchmakingType, Random, Gamesparks)
DESCRIBE_ENUM(OneTimeSkill, YES, NO)
DESCRIBE_ENUM(CloseCombatSkillType, Shield, Orb, Trail)
DESCRIBE_ENUM(SkillType, Offensive, Defensive, Coop)
DESCRIBE_ENUM(InGamePowerup, QuadDamage, Regenerate, Giant, Haste)
DESCRIBE_ENUM(PowerUps, ExtraLife, DoubleHP, WeaponPower, FlameBullets, Ricochet, DoubleBarrel,
              ReviveRune)
DESCRIBE_ENUM(Modificators, EnemyHandicap, PlayerBuff, EnergyRefund, EnergyReward, DoubleLevelUp,
              DoubleXP, PlayerExtraLife, Crate)
DESCRIBE_ENUM(ModificatorType, Player, Enemy, Instant, EndGame)
DESCRIBE_ENUM(CurrencyType, Diamond, Coins, Energy, ReviveRune, Ticket)
DESCRIBE_ENUM(EventCurrency, Diamonds, Coins, Energy)
DESCRIBE_ENUM(GenericRewardType, Diamond, Coin, Energy, Skill, Blueprint, Item, CommonChestKey,
              EpicCrateKey, AngelSkill, Heal, BadPortal, EpicBadPortal, GoodPortal, EpicCrate,
              NecklaceBlueprint, GlovesBlueprint, WeaponBlueprint, ArmorBlueprint, HelmetBlueprint,
              LegsBlueprint, Experience, Ticket, ReviveRune, CommonCrate)
DESCRIBE_ENUM(RewardType, Skill, Coin, Diamond, AngelSkill, Heal, GoodPortal, BadPortal,
              BadPortalEpic)
DESCRIBE_ENUM(RewardTypeEventCrate, Diamond, Coin, Scroll, Item)
DESCRIBE_ENUM(RewardEnum, Coin, XP, Gem)
DESCRIBE_ENUM(SpinningWheelType, CoinAndSkill, CoinAndDiamond, HealAndSkill, PortalAndOther,
              MenuSpinningWheel, PortalAndSkill)
DESCRIBE_ENUM(ChapterSpinnerWheelType, Chapter_1, Chapter_2)
DESCRIBE_ENUM(CrateType, Common, Epic)
DESCRIBE_ENUM(ChestType, COMMON, EPIC)
DESCRIBE_ENUM(ItemEquipmentType, HEAD, HANDS, NECKLACE, CHEST, LEGS, WEAPON)
DESCRIBE_ENUM(ItemRarity, COMMON, RARE, EPIC, LEGENDARY, UNIQUE)
DESCRIBE_ENUM(ItemEquipmentTransformType, HEAD, HAND_LEFT, HAND_RIGHT, FOOT_LEFT, FOOT_RIGHT, CHEST,
              LEG_LEFT, LEG_RIGHT, WEAPON_LEFT, WEAPON_RIGHT)
DESCRIBE_ENUM(RewardStatus, Inactive, ReadyToCollect, Collected)
DESCRIBE_ENUM(DailyQuestStatus, InProgress, QuestDone, RewardCollected)
DESCRIBE_ENUM(DailyGiftRewardStatus, Locked, Unlocked, Collected)
DESCRIBE_ENUM(TalentIncreaseType, Flat, Percentage)
DESCRIBE_ENUM(MenuCameraType, MAP, UI, BACKGROUND)
DESCRIBE_ENUM(MomentType, ButtonClick, AfterReward, BeforeReward, FinishAllStages)
DESCRIBE_ENUM(StageState, Locked, Selected, Playable)
DESCRIBE_ENUM(StageType, Regular, Waves)
DESCRIBE_ENUM(WorldMapName, Jungle, Desert, Snow, City, Space, Jungle_2, Desert_2, Snow_2, City_2)
DESCRIBE_ENUM(CloseWay, Time, EnemyDefeat, Distance, Nothing)
DESCRIBE_ENUM(HoSpeaksInTutorial, Nobady, Mentor, Player)
DESCRIBE_ENUM(TutorialDescriptionType, None, AllEnemiesDefeat, SpecialAttackUse)
DESCRIBE_ENUM(ConnectToServiceType, GOOGLE_PLAY_OR_GAME_CENTER, FACEBOOK, APPLE_SIGN_IN, NONE)
DESCRIBE_ENUM(MessageResponse, OK, NO, CLOSED, RATED)
DESCRIBE_ENUM(Platform, IOS, Android)
DESCRIBE_ENUM(EventType, PVP, LastManStanding)
DESCRIBE_ENUM(PlantBossAttackTypes, FiveBulletsAttack, SevenBulletsAttack, RandomBulletsAttack)
DESCRIBE_ENUM(ApeBossAttackTypes, RocketAttack, LaserAttack, ShockWaveAttack, MountainAttack)
DESCRIBE_ENUM(BoomerBossAttackTypes, DropMineBlast, DropMineShrapnel, ThreeBulletsAttack)
DESCRIBE_ENUM(CactusBossAttackTypes, LineAttack, JumpAttack, ShootAttack)
DESCRIBE_ENUM(QueenVezeAttackTypes, BulletAttack, SwarmAttack, SpawnSwarmAttack)
DESCRIBE_ENUM(FighterBossAttackTypes, RichochetAttack, RotatingAttack, BombingAttack,
              WallSprayedAttack)
DESCRIBE_ENUM(WormBossAttackTypes, ThreeBulletsAttack, FourBulletsAttack, RandomBulletsAttack,
              ParobalAttack)
DESCRIBE_ENUM(VivivuBossAttackTypes, OnPlayerPositionAttack, StretchingAttack, SprayingBombAttack,
              FiringAttack, DroperAttack)
DESCRIBE_ENUM(TornadoBossAttackTypes, RotatingTornado, CircleTornado, ForwardTornado)
DESCRIBE_ENUM(BearBossAttackTypes, TntAttack, PickaxeAttack, TrapAttack, FollowAttack)
DESCRIBE_ENUM(RockTrollBossAttackTypes, RapidAttack, SpiralAttack, RocketAttack)
DESCRIBE_ENUM(ChargerBossAttackTypes, ChargeAttack, BouncyChargeAttack, JumpAttack)
DESCRIBE_ENUM(Chapter_03BomberBossAttackTypes, RandomBulletsStraightAttack,
              RandomBulletsDiagonalAttack, DoubleAttack)
DESCRIBE_ENUM(DrillBossAttackTypes, SpawnAttack, DrillAttack, ShootAttack)
DESCRIBE_ENUM(Ch_04BossOneAttackTypes, JumpAttack, VerticalBombAttack, HorizontalBombAttack)
DESCRIBE_ENUM(Ch_04BossFourAttackTypes, CornerAttack, SeparatelyAttack, CircleAttack)
DESCRIBE_ENUM(Ch_04BossMainAttackTypes, SplitAttack, BoomerangAttack, GunAttack, WhistleAttack)
DESCRIBE_ENUM(Ch_04BossTwoAttackTypes, SprayedAttack, WallAttack, DropedAttack)
DESCRIBE_ENUM(Ch_04BossThreeAttackTypes, CircleAttack, ForwardAttack, DropedAttack)
DESCRIBE_ENUM(DevilSkills, ExtraLife, Multishot, FrontBullet, AttackBoostMajor, AttackSpeedMajor,
              CritChanceMajor, ShieldGuard)
DESCRIBE_ENUM(Talents, MaxHP, Attack, Recover, CollisionResistance, AttackSpeed, LevelUpHeal,
              EnhanceEquipment, TimeReward, Glory, MovementSpeed, SecondaryAttackPower,
              SecondaryAttackCharge)
DESCRIBE_ENUM(DamageType, FIRE, POISON, ICE, SLOW, AIRBOURNE, GROUND, RANGED, MELEE, OBSTACLES,
              COLLISION, LIGHTNING, CRITICAL)
DESCRIBE_ENUM(DropDownType, Quality, Video, Resolution)
DESCRIBE_ENUM(LanguageCodes, EN, FR, ES, ESLA, PT, PTB, DE, IT, RU, CN, JP, KR, TR, RS)

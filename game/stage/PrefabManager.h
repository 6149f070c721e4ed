// The registry of object templates, and the factory that creates objects from them. It is part of
// the menu scene and creates the managers that live as long as the game.
#pragma once

#include "engine/Math.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "engine/canvas/Sprites.h"

class BotPartner;
class CharacterBehavior;
class CoinBurst;
class CoinSpawnPlace;
class DamageText;
class DroppedItem;
class LightningEffectControl;
class NewBullet;
class PlayerBehavior;
class Projectile;
class SpawnEffect;

class PrefabManager : public Component {
public:
    static inline Ref<PrefabManager> Instance;

    // Objects that outlive the registry that created them.
    static inline Ref<SceneObject> SceneManager;
    static inline Ref<SceneObject> PlayerInstance;
    static inline Ref<SceneObject> EnumToSkillConvertor;
    static inline Ref<SceneObject> PowerUpConverter;
    static inline Ref<SceneObject> InGamePowerupConverter;
    static inline Ref<SceneObject> ModificatorManager;
    static inline Ref<SceneObject> EffectAudio;
    static inline Ref<SceneObject> LevelFrameMaker;
    static inline Ref<SceneObject> AndroidNotificationControl;
    static inline Ref<SceneObject> CoinMergeControlNew;

    // Heroes and partners
    Template<> PlayerPrefab, PlayerForTutorial, TowerDefencePlayer;
    std::vector<Template<BotPartner>> CoopFakePlayers;
    Template<BotPartner> announcedPartner;  // the one who comes next; if not set, any of these
    std::vector<Template<BotPartner>> CoopFakes;  // the older kind
    std::string FakePlayerResourceLocation, RealPlayerResourceLocation;

    // Bars, texts and the hero's shots
    Template<> HealthBarGreenPrefab, HealthBarRedPrefab;
    Template<DamageText> DamageTextPrefab, MaxHPTextPrefab;
    Template<NewBullet> BulletPrefab, BulletWithoutAOE;

    // Objects placed by skills
    Template<> FireCirclePrefab, PoisonCirclePrefab, IceCirclePrefab, BoltCirclePrefab,
        FireSwordPrefab, PoisonSwordPrefab, IceSwordPrefab, BoltSwordPrefab, ShieldGuardPrefab,
        InvincibilityStarPrefab, KillingStepsPerkPrefab, HolyTouchPrefab;
    Template<::LightningEffectControl> LightningEffect;
    Template<CoinBurst> _CoinBurstPrefab;

    // Pickups, rewards and portals
    Template<> HeartPrefab, XPPrefab, DiamondPrefab, GoodPortalPrefab, BadPortalPrefab;
    Template<DroppedItem> droppedItemPrefab;
    Template<::CoinSpawnPlace> CoinSpawnPlace;
    Template<::SpawnEffect> SpawnEffect;
    SpriteName DiamondsIcon, CoinsIcon, ChestIcon, EnergyIcon, DailyGiftCoinIcon,
        DailyGiftDiamondIcon;

    // Managers
    Template<> SceneManagerPrefab, EnumToSkillConvertorPrefab, PowerUpConverterPrefab,
        EffectAudioController, TutorialManagerPrefab, InGamePowerupConverterPrefab,
        AndroindNotificationControlPrefab, ModificatorManagerPrefab, CoinMergeControlPrefabNew,
        CanvasController, LevelFrameMakerPrefab;

    bool EnableTutorial = false, RepeatTutorial = false;
    Ref<SceneObject> GamePoster;  // covers the menu when the tutorial starts

    static SceneObject* InstantiateGameObject(const Template<>& from, Vector3 position,
                                              Quaternion rotation, SceneObject* parent = nullptr);
    template <class T>
    static T* InstantiatePrefab(const Template<T>& from, Vector3 position, Quaternion rotation) {
        return Create(from, position, rotation);
    }
    static Projectile* InstantiateProjectile(const Template<Projectile>& from, Vector3 position,
                                             Quaternion rotation, Ref<CharacterBehavior> owner);
    SceneObject* InstantiateHeartPrefab(Vector3 position);
    void InstantiateHealthBarRed(CharacterBehavior& target);
    SceneObject* InstantiateHealthBarGreen(PlayerBehavior& target);
    DamageText* InstantiateDamageText(CharacterBehavior& target, Vector3 scale, Color color,
                                      const std::string& text);
    DamageText* InstantiateMaxHPText(CharacterBehavior& target, Vector3 scale, Color color,
                                     const std::string& text);
    void InstantiatePlayer();
    void InstantiateCoopFakePlayer();
    void InstantiateCoopFake();
    void PlayTutorial();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void StartTutorialIfNeeded();
};

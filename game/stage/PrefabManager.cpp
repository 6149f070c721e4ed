#include "game/stage/PrefabManager.h"

#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/rendering/Camera.h"
#include "game/GameSettings.h"
#include "game/combat/CharacterParameters.h"
#include "game/combat/DamageText.h"
#include "game/combat/Player.h"
#include "game/combat/Projectile.h"
#include "game/economy/pickups/CoinMergeControlNew.h"
#include "game/economy/pickups/CoinSpawnPlace.h"
#include "game/multiplayer/BotPartner.h"
#include "game/services/FinishedTutorial.h"
#include "game/services/InTutorial.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/InGamePowerupConverter.h"
#include "game/skills/NewBullet.h"
#include "game/skills/PowerUpConverter.h"
#include "game/stage/GameControl.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/SceneControl.h"
#include "game/stage/sound/EliasController.h"

DESCRIBE(PrefabManager, Component, PlayerPrefab, PlayerForTutorial, TowerDefencePlayer,
         CoopFakePlayers, CoopFakes, FakePlayerResourceLocation, RealPlayerResourceLocation,
         HealthBarGreenPrefab, HealthBarRedPrefab, DamageTextPrefab, MaxHPTextPrefab, BulletPrefab,
         BulletWithoutAOE, EnableTutorial, RepeatTutorial, GamePoster)
DESCRIBE_MORE(PrefabManager, FireCirclePrefab, PoisonCirclePrefab, IceCirclePrefab,
              BoltCirclePrefab, FireSwordPrefab, PoisonSwordPrefab, IceSwordPrefab, BoltSwordPrefab,
              ShieldGuardPrefab, InvincibilityStarPrefab, KillingStepsPerkPrefab, HolyTouchPrefab,
              LightningEffect, _CoinBurstPrefab)
DESCRIBE_MORE(PrefabManager, HeartPrefab, XPPrefab, DiamondPrefab, GoodPortalPrefab,
              BadPortalPrefab, droppedItemPrefab, CoinSpawnPlace, SpawnEffect, DiamondsIcon,
              CoinsIcon, ChestIcon, EnergyIcon, DailyGiftCoinIcon, DailyGiftDiamondIcon)
DESCRIBE_MORE(PrefabManager, SceneManagerPrefab, EnumToSkillConvertorPrefab, PowerUpConverterPrefab,
              EffectAudioController, TutorialManagerPrefab, InGamePowerupConverterPrefab,
              AndroindNotificationControlPrefab, ModificatorManagerPrefab,
              CoinMergeControlPrefabNew, CanvasController, LevelFrameMakerPrefab)

void PrefabManager::OnCreate() {
    if (!Instance) {
        Instance = this;
        object->Root()->KeepAcrossScenes();  // levels need it; later registries go with their menu
    }
    if (SceneManager) return;
    SceneManager = Create(SceneManagerPrefab);
    if (SceneManager) SceneManager->KeepAcrossScenes();
}

static void CreateOnce(Ref<SceneObject>& held, const Template<>& from) {
    if (held || !from) return;
    held = Create(from);
    if (held) held->KeepAcrossScenes();
}

// Clears `Instance` first, because the new object claims it in OnCreate.
template <class Converter>
static void Renew(Ref<SceneObject>& held, Ref<Converter>& instance, const Template<>& from) {
    if (held) {
        instance = nullptr;
        held->Destroy();
    }
    held = nullptr;
    CreateOnce(held, from);
}

void PrefabManager::OnFirstFrame() {
    Renew(EnumToSkillConvertor, EnumToSkillConverter::Instance, EnumToSkillConvertorPrefab);
    Renew(PowerUpConverter, ::PowerUpConverter::Instance, PowerUpConverterPrefab);
    if (EffectAudioController) EffectAudio = Create(EffectAudioController);
    StartTutorialIfNeeded();
    Renew(InGamePowerupConverter, ::InGamePowerupConverter::Instance, InGamePowerupConverterPrefab);
    CreateOnce(AndroidNotificationControl, AndroindNotificationControlPrefab);
    CreateOnce(ModificatorManager, ModificatorManagerPrefab);
    if (!LevelFrameMaker && LevelFrameMakerPrefab) LevelFrameMaker = Create(LevelFrameMakerPrefab);
    CreateOnce(CoinMergeControlNew, CoinMergeControlPrefabNew);
}

void PrefabManager::StartTutorialIfNeeded() {
    if (!TutorialManagerPrefab || IsInTutorial()) return LogInfo("Tutorial Manager Prefab is null");
    if (RepeatTutorial) Preferences::SetInt(TutorialFinishKey, 0);
    if (HasFinishedTutorial() || !EnableTutorial) return;
    if (GamePoster) GamePoster->SetActive(true);
    PlayTutorial();
}

void PrefabManager::PlayTutorial() {
    Create(TutorialManagerPrefab);
    if (EliasController::Instance) EliasController::Instance->Enable();
}

SceneObject* PrefabManager::InstantiateGameObject(const Template<>& from, Vector3 position,
                                                  Quaternion rotation, SceneObject* parent) {
    return Create(from, position, rotation, parent);
}

Projectile* PrefabManager::InstantiateProjectile(const Template<Projectile>& from, Vector3 position,
                                                 Quaternion rotation,
                                                 Ref<CharacterBehavior> owner) {
    Projectile* projectile = Create(from, position, rotation);
    if (projectile && owner) projectile->SetOwner(owner);
    return projectile;
}

SceneObject* PrefabManager::InstantiateHeartPrefab(Vector3 position) {
    return Create(HeartPrefab, position);
}

static void SendTarget(SceneObject& bar, const char* operation, CharacterBehavior& target) {
    Values values{Ref<Object>(&target)};
    if (Send(bar, operation, values) == 0) LogError(bar.name, " has no ", operation);
}

void PrefabManager::InstantiateHealthBarRed(CharacterBehavior& target) {
    if (SceneObject* bar = Create(HealthBarRedPrefab)) SendTarget(*bar, "SetTargetEnemy", target);
}

SceneObject* PrefabManager::InstantiateHealthBarGreen(PlayerBehavior& target) {
    SceneObject* bar = Create(HealthBarGreenPrefab);
    if (!bar) return nullptr;
    bar->KeepAcrossScenes();
    SendTarget(*bar, "SetTarget", target);
    return bar;
}

static DamageText* CreateFloatingText(const Template<DamageText>& from, CharacterBehavior& target,
                                      Vector3 scale, Color color, const std::string& text) {
    Rect* layer =
        ResourcesManager::Instance ? ResourcesManager::Instance->HealthBarParent() : nullptr;
    SceneObject* anchor = target.CharacterParameters->HealthBarPosition.Get();
    if (!layer || !anchor || !Camera::Main()) return nullptr;
    DamageText* floating = Create(from, layer->object);
    if (!floating) return nullptr;
    floating->Follow(target);
    Vector3 viewportPoint = Camera::Main()->ToViewport(anchor->Position());
    Rect* rect = Rect::Of(*floating->object);
    rect->SetOffset({viewportPoint.x * layer->Width(), viewportPoint.y * layer->Height() + 40});
    floating->Text->SetText(text);
    floating->Text->color = color;
    floating->object->SetLocalScale(scale);
    return floating;
}

DamageText* PrefabManager::InstantiateDamageText(CharacterBehavior& target, Vector3 scale,
                                                 Color color, const std::string& text) {
    DamageText* merged = DamageText::MergeIntoRecent(target, scale, color, text);
    return merged ? merged : CreateFloatingText(DamageTextPrefab, target, scale, color, text);
}

DamageText* PrefabManager::InstantiateMaxHPText(CharacterBehavior& target, Vector3 scale,
                                                Color color, const std::string& text) {
    return CreateFloatingText(MaxHPTextPrefab, target, scale, color, text);
}

void PrefabManager::InstantiatePlayer() {
    if (PlayerInstance || Player::Instance || !GameControl::Instance) return;
    const Template<>& hero = IsInTutorial() ? PlayerForTutorial : PlayerPrefab;
    PlayerInstance = Create(hero, GameControl::Instance->PlayerStartPosition);
    if (PlayerInstance) PlayerInstance->KeepAcrossScenes();
}

static constexpr Vector3 besidePlayer{7.5f, 0, -5};

void PrefabManager::InstantiateCoopFakePlayer() {
    Template<BotPartner> partner = std::exchange(announcedPartner, {});
    if (std::exchange(GameSettings::SomePlayerAlreadyEnterRoom, true) || CoopFakePlayers.empty())
        return;
    Create(partner ? partner : Chance().Pick(CoopFakePlayers), besidePlayer);
    SceneControl::Instance->InstantiateCoopFake = false;
}

void PrefabManager::InstantiateCoopFake() {
    Create(Chance().Pick(CoopFakes), besidePlayer);
    SceneControl::Instance->InstantiateCoopFake = false;
}

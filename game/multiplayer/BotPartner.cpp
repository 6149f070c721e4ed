#include "game/multiplayer/BotPartner.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Sight.h"
#include "game/combat/SpecialAttacks.h"
#include "game/combat/Walls.h"
#include "game/combat/Weapon.h"
#include "game/services/ParticleManager.h"
#include "game/services/ScreenControl.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/skills/SkillControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/ReviveScreen.h"
#include "game/stage/StagePause.h"

DESCRIBE(BotPartner, PlayerBehavior, ResistanceDanageTime, NumberOfLifes, SpecialAttack)

using GamesparksData::PlayerData;

static float SecondsToRevive() {
    return Chance().Range(1.0f, 4.0f);
}

void BotPartner::OnCreate() {
    if (!Instance) Instance = this;
    object->KeepAcrossScenes();
    PlayerBehavior::OnCreate();
    AnimationControler = object->Get<Animator>();
    Agent = object->Get<::Agent>();
}

void BotPartner::OnFirstFrame() {
    UpdateAttackSpeed();
    _timeToRevive = SecondsToRevive();
    _timeToSelectSkill = Chance().Range(2.0f, 3.5f);
}

void BotPartner::SetHPAndDamage() {
    constexpr int minHealth = 600;
    const PlayerParameters& hero = *Player::Instance->Stats();
    PlayerParameters& stats = *Stats();
    stats.MaxHealth = std::max(hero.MaxHealth + Chance().Range(-50, 101), minHealth);
    stats.CurrentHP = stats.MaxHealth;
    stats.BaseHP = float(stats.MaxHealth);
    stats.CurrentDamage = stats.BaseDamage = hero.CurrentDamage + Chance().Range(-10, 21);
}

void BotPartner::OnFrame() {
    if (!GameControl::Instance) return;
    bool isPaused = IsStagePaused();
    if (std::exchange(_wasPaused, isPaused) != isPaused) OnPauseChanged(isPaused);
    auto isOver = [](float& seconds) { return (seconds -= FrameTime()) <= 0; };
    if (!IsStagePaused()) {
        _currentResistentTime -= FrameTime();
        _timeBetweenEachBullet -= FrameTime();
        if (FakeCoopPlayerDied) {
            if (isOver(_deathAnimTime)) AskForHelp();
        } else if (Stats()->CurrentHP < 1) {
            Fall();
        } else {
            Act();
        }
    }
    if (Reviving && isOver(_timeToRevive)) StandUp();
    if (RevivingPlayer && isOver(_timeToRevive)) RevivePlayer();
    if (LevelingUp && isOver(_timeToSelectSkill)) ChooseSkill();
}

bool BotPartner::CanAct() const {
    return !FakeCoopPlayerDied && !IsStagePaused();
}

// Picks the nearest point on the navmesh; otherwise the bot would keep running against a rock.
bool BotPartner::GoTo(Vector3 position) {
    std::optional<Vector3> walkablePoint = Navigation::NearestPoint(position.Flat(), 1);
    if (!walkablePoint) walkablePoint = Navigation::NearestEdge(position.Flat());
    if (walkablePoint) DestinationToMove = *walkablePoint;
    return walkablePoint.has_value();
}

// ---- The stage ----

void BotPartner::OnStageStart() {
    constexpr Vector3 start{7.5f, 0, -5};
    StopRoutine(leaving);
    if (!Agent || !Agent->IsActiveAndEnabled()) return;
    Agent->isStopped = true;
    Agent->Warp(start);
}

void BotPartner::OnStageEnd() {
    StopRoutine(leaving);
    leaving = StartRoutine(Leave());
}

// Walks to the gate, and leaves once the player has nothing left to do.
Routine BotPartner::Leave() {
    constexpr Vector3 besideGate{1, 0, -2.7f}, behindGate{0, 0, 2};
    co_await Until([] { return !ExperienceLevelController::IsLevelUpPending(); });
    float delay = Chance().Range(0.5f, 1.3f);
    co_await Seconds(delay);
    co_await Until([] { return Scenes::FindByTag("NextLevel") != nullptr; });
    Vector3 exit = Scenes::FindByTag("NextLevel")->Position();
    while (!CanAct()) co_await NextFrame();
    GoTo(exit + besideGate);
    BeginMoving();
    while (Distance(object->Position(), DestinationToMove) > 0.3f) co_await NextFrame();
    Rest();
    co_await WaitUntilPlayerIsReady();
    while (!CanAct()) co_await NextFrame();
    GoTo(exit + behindGate);
    BeginMoving();
}

// A player who keeps moving may be picking up hearts, or looking at a portal.
Routine BotPartner::WaitUntilPlayerIsReady() {
    constexpr float patience = 4;
    Vector3 position;
    for (float standingTime = 0; standingTime < patience;) {
        co_await NextFrame();
        if (!Player::Instance || Player::Instance->TriggerAutoMoveCollider) co_return;
        Vector3 now = Player::Instance->object->Position();
        bool isStanding = std::exchange(position, now) == now;
        if (!IsStagePaused()) standingTime = isStanding ? standingTime + FrameTime() : 0;
    }
}

// ---- Enemies ----

bool BotPartner::HasEnemies() {
    return !GameControl::Instance->EnemyDictionary.IsEmpty();
}

void BotPartner::FindClosestEnemy() {
    if (!GameControl::Instance || !GameControl::Instance->EnemyParametersAssignedFlag) return;
    EnemiesInSight found = LookForEnemies(object->Position());
    ClossestEnemy = found.Nearest(object->Position());
    ClossestEnemyVisibility = !ClossestEnemy          ? EnemyVisibility::NoEnemy
                              : found.visible.empty() ? EnemyVisibility::Unvisible
                                                      : EnemyVisibility::Visible;
}

void BotPartner::LookAtEnemy() {
    if (!ClossestEnemy) return;
    Vector3 towards = (ClossestEnemy->Position() - object->Position()).Flat();
    if (towards != Vector3{}) object->SetRotation(Quaternion::Look(towards));
}

// ---- Shots ----

void BotPartner::UpdateAttackSpeed() {
    _timeBetweenEachBullet = 1 / std::max(Stats()->AttackSpeed, 0.01f);
}

void BotPartner::Attack() {
    if (SpecialAttack && SpecialAttack->DoSpecialAttack) SpecialAttack->WaitForMove = true;
    if (_timeBetweenEachBullet > 0) return;
    UpdateAttackSpeed();
    if (ClossestEnemy) {
        AnimationControler->Play("ShootState", 1);
        WeaponInHand->Shoot();
        WeaponInHand->ShowMuzzleFlash();
    }
    FindClosestEnemy();
}

// ---- Hits ----

static void ShowHit(const SceneObject& bot) {
    ParticleManager::ShowAt("PlayerHit", bot.Position() + Vector3{0, 0.3f, 0});
}

void BotPartner::OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                              bool) {
    if (_currentResistentTime > 0 || FakeCoopPlayerDied || InvincibilityStarActivated) return;
    _currentResistentTime = ResistanceDanageTime;
    damage->ApplyDamageEffect(*object);
    if (!Stats()->DamageControl->AddDamage(damage, damageDealer)) return;
    ShowHit(*object);
    Sound::Play("Player_recieveDamage", Parameters::PartnersHitVolume);
}

// Handles contact damage here, since most enemies deal it only to real players.
void BotPartner::OnTriggerEnter(Collider* other) {
    constexpr float bodyRadius = 0.5f;
    bool isEnemy = LayerMask(other->object->layer) & EnemyLayers;
    if (!isEnemy || _currentResistentTime > 0 || FakeCoopPlayerDied || InvincibilityStarActivated)
        return;
    Vector3 position = object->Position();
    if (Distance(other->ClosestPoint(position), position) >= bodyRadius) return;
    ShowHit(*object);
    auto* enemy = other->object->Get<EnemyParameters>();
    if (!enemy) return;
    auto damage = std::make_shared<RangedDamage>(enemy->CurrentDamage, nullptr);
    Stats()->DamageControl->AddDamage(damage, nullptr);
    _currentResistentTime = ResistanceDanageTime;
}

// ---- Going down and getting up ----

void BotPartner::Fall() {
    FakeCoopPlayerDied = true;
    Stats()->DamageControl->ClearAllDamages();
    Sound::Play("Player_Died");
    ParticleManager::ShowAt("PlayerDeath", object->Position());
    _deathAnimTime = 2;
    OnDowned();
}

void BotPartner::AskForHelp() {
    if (GameControl::Instance->AreRivals()) return;  // its fall has decided the match
    bool isBusy = ExperienceLevelController::IsLevelUpPending() || ReviveScreen::IsShown();
    if (isBusy || !Player::Instance) return;
    bool isAlone = Player::Instance->PlayerDied;
    if (NumberOfLifes > 0) {
        if (isAlone) return;  // gets up together with the player
        GameControl::Instance->ReviveScreenOpenByCoopFake();
        Reviving = true;
    } else if (!isAlone && !NeedRevive && IsSignedIn() && PlayerData.RemainingRevives > 0 &&
               PlayerData.ReviveRunes > 0) {
        GameControl::Instance->ReviveScreenOpenByCoopFakeNoLife();
        NeedRevive = true;
    } else {
        ParticleManager::ShowAt("PlayerDeath", object->Position());
        object->Destroy();
    }
}

void BotPartner::ReviveCoopFakePlayer() {
    Stats()->CurrentHP = Stats()->MaxHealth;
    FakeCoopPlayerDied = Reviving = NeedRevive = false;
    --NumberOfLifes;
    ReviveScreen::Instance->InstantiateForceFieldForfakeCoop();
    OnRevived();
}

void BotPartner::StandUp() {
    ReviveCoopFakePlayer();
    if (Player::Instance->PlayerDied) return;
    ReviveScreen::Instance->Resume();
    _timeToRevive = SecondsToRevive();
}

bool BotPartner::CanHelp() const {
    return !FakeCoopPlayerDied && NumberOfLifes > 0 && !RevivingPlayer;
}

void BotPartner::RevivePlayer() {
    RevivingPlayer = false;
    if (ScreenControl::DefeatOrVictory) return;  // the player has given up
    ReviveScreen::Instance->Resume();
    GameControl::Instance->StandUp();
    --NumberOfLifes;
    _timeToRevive = SecondsToRevive();
}

// ---- Skills ----

void BotPartner::ChooseSkill() {
    LevelingUp = false;
    NewLevelUpScreenRegular* screen = NewLevelUpScreenRegular::Instance.Get();
    if (screen && !screen->IsScreenActive) return;  // the other screen calls SelectSkill itself
    SelectSkill(1);
    if (screen) screen->OnPartnerSelected();
}

void BotPartner::SelectSkill(int count) {
    LevelingUp = false;
    _timeToSelectSkill = Chance().Range(1.0f, 3.0f);
    for (; count > 0; --count) {
        std::vector<Skills> choices;
        for (const SkillToIcon& offer : EnumToSkillConverter::Instance->LevelUpSkills) {
            auto skill = EnumToSkillConverter::ConvertEnumToSkill(this, offer.SkillEnum);
            if (skill && !SkillControl->Contains(*skill)) choices.push_back(offer.SkillEnum);
        }
        if (choices.empty()) return;
        SkillControl->AddSkill(Chance().Pick(choices));
    }
}

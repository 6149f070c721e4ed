#include "game/combat/EnemyBehavior.h"

#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/trees/BehaviourTree.h"
#include "game/GameSettings.h"
#include "game/combat/Crosshair.h"
#include "game/combat/EnemyHealthUI.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Parameters.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/stage/CinematicCameraControl.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/GameControl.h"
#include "game/stage/ModificatorManager.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(EnemyBehavior, CharacterBehavior, KnockbackEdgeOffset, HasKnockback, IsFlying,
         MoveParameter, AttackParameter, HasDeathAnimation, DeathSound, DeathTypes, DieAnimation)
ANYBODY_CALLS(EnemyBehavior, DoOnDeathRemote)
MASTER_CALLS(EnemyBehavior, JoinRemote, SyncEnemyBullet, SyncHealDropChance)

EnemyParameters* EnemyBehavior::Stats() const {
    return static_cast<EnemyParameters*>(&*CharacterParameters);
}

bool EnemyBehavior::IsOwner() const {
    return PhotonNetworkExtension::ControlsEnemies();
}

float EnemyBehavior::StepLength() const {
    const EnemyParameters& stats = *Stats();
    if (!stats.ParametersInitialized || stats.State == CharacterState::Stun) return 0;
    return stats.MovementSpeed * float(stats.Knockback) * FrameTime();
}

bool EnemyBehavior::IsFrozen() const {
    return Stats()->State == CharacterState::Stun && !IsDead;
}

bool EnemyBehavior::IsHeld() const {
    return IsStagePaused() || IsFrozen();
}

Routine EnemyBehavior::ActiveSeconds(float seconds) {
    while (seconds > 0) {
        co_await NextFrame();
        if (!IsHeld()) seconds -= FrameTime();
    }
}

void EnemyBehavior::ShowMoving(bool isMoving) {
    if (animator && !MoveParameter.empty()) animator->SetBool(MoveParameter, isMoving);
}

void EnemyBehavior::UpdateAnimator() {
    if (animator && !AttackParameter.empty()) animator->SetBool(AttackParameter, StartAttacking);
    bool isMoving = IsMoving() && !IsDead && !IsFrozen();
    if (std::exchange(wasMoving, isMoving) == isMoving) return;
    ShowMoving(isMoving);
    if (MoveCall()) Share(MoveCall(), {isMoving});
}

void EnemyBehavior::OnCreate() {
    _originalTag = object->tag;
    CharacterBehavior::OnCreate();
    // Set up here, because the host's calls may arrive before the first frame.
    BehaviourTree = object->Get<class BehaviourTree>();
    animator = object->Get<Animator>();
    body = object->Get<Body>();
    _speed = Stats()->MovementSpeed;
    wasOwner = IsOwner();
    if (!GameSettings::IsSinglePlayer()) Stats()->MaxHealth *= 2;
    if (!IsOwner()) return;
    CalculateHealDropChance();
    if (WillDropHeal) SendToOthers("SyncHealDropChance", {true});
}

void EnemyBehavior::OnFirstFrame() {
    for (Collider* collider : object->GetAllInChildren<Collider>()) _colliders.push_back(collider);
    _crosshair = object->GetInChildren<Crosshair>();
    hasCameraFlight = Scenes::FindFirst<CinematicCameraControl>() != nullptr;
    bool isCameraFlying = hasCameraFlight && !CinematicCameraControl::IsCinematicFinished;
    bool isFightTextShown =
        FightTextControl::Instance && !FightTextControl::Instance->FightTextFinished;
    if (isCameraFlying || isFightTextShown) WaitForIntro();
}

// Keeps the enemy idle and untargetable until the camera flight or the fight text is over,
// whichever comes first.
void EnemyBehavior::WaitForIntro() {
    _notCinematicScene = false;
    if (BehaviourTree) BehaviourTree->SetEnabled(false);
    object->tag = "Untagged";
    CinematicCameraControl::OnCinematicFinished.Add(this, &EnemyBehavior::OnCinematicSceneEnded);
    FightTextControl::OnFightTextFinished.Add(this, &EnemyBehavior::OnCinematicSceneEnded);
}

void EnemyBehavior::OnCinematicSceneEnded() {
    if (!BehaviourTree) BehaviourTree = object->Get<class BehaviourTree>();
    if (BehaviourTree) BehaviourTree->SetEnabled(true);
    object->tag = _originalTag;
    _notCinematicScene = true;
    CinematicCameraControl::OnCinematicFinished.Remove(this, &EnemyBehavior::OnCinematicSceneEnded);
    FightTextControl::OnFightTextFinished.Remove(this, &EnemyBehavior::OnCinematicSceneEnded);
}

void EnemyBehavior::OnDestroy() {
    CinematicCameraControl::OnCinematicFinished.Remove(this, &EnemyBehavior::OnCinematicSceneEnded);
    FightTextControl::OnFightTextFinished.Remove(this, &EnemyBehavior::OnCinematicSceneEnded);
    // A boss with a death animation keeps the stage going until the animation is over, or until the
    // end of a shared run cuts it short.
    bool isDeadBoss = IsDead && object->layer == Parameters::BossLayer;
    if (isDeadBoss && GameControl::Instance) GameControl::Instance->BossAlive = false;
}

void EnemyBehavior::TakeOver() {
    if (BehaviourTree) BehaviourTree->EndAll();
    // An enemy in the air or underground has to get back to the ground first.
    bool isOnGround = !IsHidden && std::abs(object->Position().y) < 0.01f;
    if (animator && isOnGround) animator->ReturnToStart();
    wasMoving = true;
}

void EnemyBehavior::OnFrame() {
    if (!std::exchange(wasOwner, IsOwner()) && IsOwner() && !IsDead) TakeOver();
    if (animator) animator->SetEnabled(!IsStagePaused());
    if (BehaviourTree) BehaviourTree->timePasses = !IsHeld();
    EnemyParameters& stats = *Stats();
    if (!stats.ParametersInitialized) return;
    if (!std::exchange(_modificatorsActivated, true) && ModificatorManager::Instance)
        ModificatorManager::Instance->ActivateModificators(ModificatorType::Enemy, this);
    if (hasCameraFlight && CinematicCameraControl::IsCinematicFinished && !_notCinematicScene)
        OnCinematicSceneEnded();
    if (!GameSettings::IsSinglePlayer() && _notCinematicScene) CheckBehaviourTreeOwnership();
    WatchPause();
    bool isBurning = object->layer == Parameters::BossLayer && stats.FireEffectPosition &&
                     float(stats.CurrentHP) <= 0.1f * float(stats.MaxHealth);
    if (isBurning) SetFire();
    if (stats.CurrentHP < 1) {
        if (IsOwner() || !SpawnsOnDeath())
            Die();
        else if (!std::exchange(isReported, true))
            SendToOthers("DoOnDeathRemote");
        if (!IsAlive()) return;
    }
    // GameControl sets the animation speed during a pause.
    if (animator && !IsStagePaused()) animator->speed = IsFrozen() ? 0 : 1;
    if (!IsOwner()) return;
    MoveAndAttack();
    if (IsAlive() && !IsStagePaused()) UpdateAnimator();
}

void EnemyBehavior::MoveAndAttack() {
    if (IsHeld()) return;
    if (StartMoving) Move();
    if (StartAttacking) Attack();
}

void EnemyBehavior::WatchPause() {
    if (!GameControl::Instance || !_notCinematicScene) return;
    bool isPaused = IsStagePaused();
    if (std::exchange(_wasPaused, isPaused) == isPaused) return;
    if (!GameSettings::IsSinglePlayer() && IsOwner()) StartRoutine(ResetBehaveourTree());
}

Routine EnemyBehavior::ResetBehaveourTree() {
    if (!BehaviourTree) co_return;
    BehaviourTree->SetEnabled(false);
    co_await NextFrame();
    CheckBehaviourTreeOwnership();
}

void EnemyBehavior::CheckBehaviourTreeOwnership() {
    bool isThinking = IsOwner() && !IsDead;
    if (BehaviourTree && BehaviourTree->IsEnabled() != isThinking)
        BehaviourTree->SetEnabled(isThinking);
}

void EnemyBehavior::InstantiateHealthBar() {
    if (PrefabManager::Instance) PrefabManager::Instance->InstantiateHealthBarRed(*this);
    if (_enemyHealthUI && !object->IsActive()) _enemyHealthUI->Hide();  // until it appears
}

void EnemyBehavior::TurnOnHealingSign() {
    if (_enemyHealthUI) _enemyHealthUI->TurnOnHealImage();
}

void EnemyBehavior::SyncEnemyBullet(Vector3 destination, float angle, bool fireSide) {
    AttackMultiplayer(destination, angle, fireSide);
}

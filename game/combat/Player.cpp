#include "game/combat/Player.h"

#include "engine/Developer.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Joystick.h"
#include "engine/navigation/Agent.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Crosshair.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Indicator.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Weapon.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/InTutorial.h"
#include "game/skills/PowerUpControl.h"
#include "game/skills/TalentManager.h"
#include "game/skills/Talents.h"
#include "game/stage/GameControl.h"
#include "game/stage/LevelToMatrix.h"
#include "game/stage/ModificatorManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(Player, PlayerBehavior, DizCharacter, GirlCharacter, ResistanceTime, AimTarget,
         CollisionResistanceTimer, CrosshairWaitTime, WaitTime, WallDetector, SpecialAttack,
         SpecialShockwaveAttack, SpecialShootAttack, DizOn, PortalWanishEffect, _weaponContainer,
         StopAnimMove, ResetMove)

void Player::OnCreate() {
    if (!Instance) Instance = this;
    object->KeepAcrossScenes();
    PlayerBehavior::OnCreate();
    NavMesh = object->Get<Agent>();
    _collisionResistanceTimerReset = CollisionResistanceTimer;
    if (!Animator) Animator = object->Get<::Animator>();
}

void Player::OnFirstFrame() {
    PlayerParameters& stats = *Stats();
    _indicator = object->Get<Indicator>();
    stats.State = CharacterState::Attack;
    UpdateAttackSpeed();
    ChooseTarget();
    _startSpawnLocalPosition = WeaponInHand->BulletSpawnPosition->LocalPosition();
    SendWeaponToPartner();
    const GamesparksData::ABTestData& test = GamesparksData::ActiveABTest;
    if (IsSignedIn())
        stats.MovementSpeed *= test.FactorOrOne(test.PlayerMovementSpeedMultiplier);
    else if (IsInTutorial())
        SpecialAttack = nullptr;
    Animator->SetFloat("MovementSpeed", stats.MovementSpeed);
    _waitTimeForDecreasing = WaitTime;
    stats.CurrentDamage = stats.BaseDamage + WeaponInHand->DamageBonus;
    stats.BaseDamage = stats.CurrentDamage;
    ApplyRunBonuses();
    _timeBetweenEachBullet = 0;  // the first shot is fired immediately
}

// Delayed, or it would cover the run's own first skill choice.
static Routine OpenGloryChoice() {
    co_await Seconds(1);
    while (IsStagePaused()) co_await NextFrame();
    if (auto glory = TalentManager::Instance().GetGloryTalent()) glory->Activate();
}

// Applies what was chosen or earned before the run. The order matters: later steps build on the
// results of earlier ones.
void Player::ApplyRunBonuses() {
    PlayerParameters& stats = *Stats();
    TalentManager::Instance().ActivateTalents(GameSettings::ActivateTalents);
    const GameControl* stage = GameControl::Instance.Get();
    bool offersSkills = !stage || (stage->BeginsWithSkill && stage->OffersSkills());
    if (offersSkills && TalentManager::Instance().GetGloryTalent()) StartRoutine(OpenGloryChoice());
    if (BotPartner::Instance) BotPartner::Instance->SetHPAndDamage();
    _hasCrateModificator = ModificatorManager::HasModificator(Modificators::Crate);
    stats.CurrentHP = stats.MaxHealth;
    stats.BaseHP = float(stats.MaxHealth);
    PowerUpControl::StartRun(this);
    if (ModificatorManager::Instance)
        ModificatorManager::Instance->ActivateModificators(ModificatorType::Player, this);
    _prevScale = object->LocalScale();
    if (!IsSignedIn()) return;
    _unlockedSecondaryAttack = GamesparksData::PlayerData.HasTalent(Talents::SecondaryAttackPower);
}

void Player::SendWeaponToPartner() const {
    if (!GameSettings::IsSinglePlayer())
        PhotonNetworkExtension::RPC("SendAttackSpeed", RpcTarget::Others,
                                    {Stats()->AttackSpeed, WeaponInHand->WeaponSound}, photonView);
}

void Player::UpdateAttackSpeed() {
    _timeBetweenEachBulletReset = 1 / std::max(Stats()->AttackSpeed, 0.01f);
    _timeBetweenEachBullet = _timeBetweenEachBulletReset;
}

void Player::OnFrame() {
    PlayerParameters& stats = *Stats();
    if (!IsStagePaused()) _currentResistance -= FrameTime();
    if (Animator->GetFloat("MovementSpeed") != stats.MovementSpeed)
        Animator->SetFloat("MovementSpeed", stats.MovementSpeed);
    UpdateSpikeDamage();
    _waitTimeForDecreasing -= FrameTime();
    if (_closestEnemyBehavior) {
        if (_closestEnemyBehavior->IsHidden && std::exchange(ClossestEnemy, nullptr))
            Crosshair::Deactivate();
    } else if (GameControl::Instance && !GameControl::Instance->EnemyDictionary.IsEmpty()) {
        ChooseTarget();
    }
    if (Developer::KeyWentDown(Key::Home)) stats.CurrentHP = 0;
    if (stats.CurrentHP < 1) DoOnDeath();
    if (CollisionResistance && (CollisionResistanceTimer -= FrameTime()) <= 0) {
        CollisionResistance = false;
        CollisionResistanceTimer = _collisionResistanceTimerReset;
    }
    if (!PlayerDied) ReadStick();
    bool isSteering = _horizontalAxis != 0 || _verticalAxis != 0;
    UpdateBuildPose(isSteering);
    ChargeSpecialAttack = isSteering;
    if (_indicator) _indicator->IndicatorMoved = isSteering;
    StayInArena();
    if (IsStagePaused() && !_alreadyMove) Animator->SetBool("Run", false);
    if (NavMesh) NavMesh->isStopped = IsStagePaused();
    if (_autoMove)
        WalkToEnd();
    else if (isSteering)
        _moveStarted = true;
    if (!Input::IsScreenTouched() && !_autoMove) _moveStarted = false;
    MoveOrAttack();
}

void Player::ReadStick() {
    if (!_joystick) _joystick = Scenes::FindFirst<Joystick>();
    bool isOn = _joystick && _joystick->IsActiveAndEnabled();
    _horizontalAxis = isOn ? _joystick->Horizontal() : 0;
    _verticalAxis = isOn ? _joystick->Vertical() : 0;
}

void Player::StayInArena() {
    LevelToMatrix* grid = LevelToMatrix::Instance.Get();
    if (!grid || !GameControl::Instance || GameControl::Instance->EnemyDictionary.IsEmpty()) return;
    Vector3 position = object->Position();
    float z = std::clamp(position.z, grid->StartPosition->Position().z,
                         grid->EndPosition->Position().z - 0.2f);
    if (z != position.z) object->SetPosition({position.x, position.y, z});
}

void Player::MoveOrAttack() {
    PlayerParameters& stats = *Stats();
    stats.State = _moveStarted ? CharacterState::Move : CharacterState::Attack;
    if (_moveStarted) {
        ChooseTarget();
        if (!IsStagePaused())
            Move();
        else if (!_autoMove)
            _moveStarted = false;
        return;
    }
    if (!ClossestEnemy) ChooseTarget();
    if (!IsStagePaused() && !PlayerDied && _waitTimeForDecreasing <= 0) Attack();
}

void Player::Move() {
    if (TriggerAutoMoveCollider) return;
    SendShotsToPartner(false);
    Vector3 direction = Vector3{_horizontalAxis, 0, _verticalAxis}.Normalized();
    if (direction != Vector3{}) {
        object->SetRotation(
            Slerp(object->Rotation(), Quaternion::Look(direction), FrameTime() * 80));
        Animator->SetBool("Run", true);
    }
    _timeBetweenEachBullet -= FrameTime();
}

// The run animation drives the hero, so he moves at the speed of the clip.
bool Player::OnRootMotion(const Vector3& step) {
    if (!NavMesh || FrameTime() <= 0) return true;
    bool isRunning = !_autoMove && !IsStagePaused() && Animator->GetBool("Run");
    NavMesh->velocity = isRunning ? step / FrameTime() : Vector3{};
    return true;
}

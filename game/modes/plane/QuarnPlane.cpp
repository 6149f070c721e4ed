#include "game/modes/plane/QuarnPlane.h"

#include "engine/Developer.h"
#include "engine/Input.h"
#include "engine/physics/Physics.h"
#include "engine/rendering/Camera.h"
#include "engine/sound/Sound.h"
#include "game/CharacterInfoData.h"
#include "game/GameSettings.h"
#include "game/combat/Arena.h"
#include "game/combat/DamageControl.h"
#include "game/combat/HealthUI.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Weapon.h"
#include "game/modes/plane/Background.h"
#include "game/modes/plane/CustomTouch.h"
#include "game/modes/plane/GameControlQuarnWing.h"
#include "game/modes/plane/QuarnPlaneDestructed.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ParticleManager.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/NewBullet.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(QuarnPlaneParameters, void, PropelersSpeed, EnableHover, HoverHightOffset, HoverSpeed,
         TiltAngle, LerpHoverBodySpeed, LertPropelerSpeed, BulletPrefab, MoveSpeed)
DESCRIBE(QuarnPlane, Player, _hovercraftInfo, _headParent, _hoverBody, _propelerHolders, _propelers,
         _quarnPlaneDestructed)

void QuarnPlane::OnFirstFrame() {
    constexpr int hitsToDie = 20;  // regardless of the hero's equipment
    PlayerParameters& stats = *Stats();
    if (SceneControl::EnemyBaseDamage > 0)
        stats.MaxHealth = hitsToDie * SceneControl::EnemyBaseDamage;
    stats.CurrentHP = stats.MaxHealth;
    WeaponInHand->bulletPrefabOverride = _hovercraftInfo.BulletPrefab;
    _collisionResistanceTimerReset = CollisionResistanceTimer;
    Vector3 place = object->Position();
    _hoverUp = place.y + _hovercraftInfo.HoverHightOffset;
    _hoverDown = place.y;
    _prevXPosition = place.x;
    InstantiateRightHead();
}

void QuarnPlane::InstantiateRightHead() {
    const auto& chosen = GameSettings::SelectedCharacterInfo;
    Create(chosen ? chosen->CharacterHead : TemplateNamed("ZidHead"), _headParent->Position(), {},
           _headParent.Get());
}

void QuarnPlane::OnFrame() {
    if (Developer::KeyWentDown(Key::Home)) Stats()->CurrentHP = 0;
    if (_victory) {
        Tilt();
        RotatePropelers();
        float step = _currentMoveSpeedOfBackground * FrameTime();
        return object->SetPosition(object->Position() + object->Forward() * step);
    }
    if (Stats()->CurrentHP < 1) return DeathSituation();
    bool isFighting = !GameControl::Instance->EnemyDictionary.IsEmpty();
    if (std::exchange(_attackSwitch, isFighting) != isFighting) _currentAttackSpeed = 0;
    bool isCounting =
        FightCountdownScreen::Instance && FightCountdownScreen::Instance->IsCountdownInProgress;
    bool isRunning = !IsStagePaused();
    if (!isRunning && !isCounting) {
        CustomTouch::FinishTouch();  // after a pause, dragging starts afresh
        if (ExperienceLevelController::IsLevelUpPending()) Tilt();
        return;
    }
    Move();
    Tilt();
    RotatePropelers();
    if (!isRunning) return;
    Attack();
    if (_hovercraftInfo.EnableHover) Hover();
    if (!CollisionResistance || (CollisionResistanceTimer -= FrameTime()) > 0) return;
    CollisionResistance = false;
    CollisionResistanceTimer = _collisionResistanceTimerReset;
}

// ---- Flight ----

void QuarnPlane::Move() {
    constexpr float speedByKeys = 10;
    Vector2 keys = Input::Steering();
    Vector3 movement = Drag() * Clamp01(_hovercraftInfo.MoveSpeed * FrameTime()) +
                       Vector3{keys.x, 0, keys.y} * (speedByKeys * FrameTime());
    constexpr float toFarEnd = 5;
    object->SetPosition(Arena(0, 0, 0, toFarEnd).Clamp(object->Position() + movement));
}

Vector3 QuarnPlane::Drag() const {
    const Touch* finger = Input::Pointer();
    if (!finger || finger->isOver) {
        CustomTouch::FinishTouch();
        return {};
    }
    // Always at the same height; otherwise the plane would drift while it rises.
    Vector3 place = Camera::Main()->OnGround(finger->position, _hoverDown);
    int touchID = finger->finger + 1;
    if (finger->isNew || CustomTouch::TouchID != touchID)
        CustomTouch::InitializeTouch(touchID, place);
    else
        CustomTouch::UpdateTouchPosition(place);
    return -CustomTouch::DeltaMove();
}

static void TurnPart(SceneObject& part, Quaternion goal, float speed) {
    part.SetLocalRotation(Slerp(part.LocalRotation(), goal, speed * FrameTime()));
}

// The propellers tilt the opposite way to the body.
void QuarnPlane::Tilt() {
    constexpr float levelOutDelay = 0.25f;  // seconds
    constexpr float jitter = 0.02f;         // a resting finger moves the plane by less than this
    float x = object->Position().x, toLeft = _prevXPosition - x;
    if (std::abs(toLeft) > jitter) {
        _tilt = std::copysign(_hovercraftInfo.TiltAngle, toLeft);
        _tiltTime = 0;
        _prevXPosition = x;
    } else if ((_tiltTime += FrameTime()) >= levelOutDelay || !Input::IsScreenTouched()) {
        _tilt = 0;
    }
    TurnPart(*_hoverBody, Quaternion::Euler(0, 0, _tilt), _hovercraftInfo.LerpHoverBodySpeed);
    for (const Ref<SceneObject>& holder : _propelerHolders)
        TurnPart(*holder, Quaternion::Euler(0, 0, -_tilt), _hovercraftInfo.LertPropelerSpeed);
}

void QuarnPlane::RotatePropelers() {
    Quaternion turn = Quaternion::Euler(0, _hovercraftInfo.PropelersSpeed * 100 * FrameTime(), 0);
    for (const Ref<SceneObject>& propeller : _propelers)
        propeller->SetLocalRotation(propeller->LocalRotation() * turn);
}

// Rises when a wall is under the nose, and stays up until both sides have cleared it.
void QuarnPlane::Hover() {
    Vector3 place = object->Position();
    place.y = Lerp(place.y, _wallDetect ? _hoverUp : _hoverDown,
                   _hovercraftInfo.HoverSpeed * FrameTime());
    object->SetPosition(place);
    _wallDetect = _wallDetect ? IsOverWall(2.5f, 1.6f, 1.2f) : IsOverWall(2.35f, 1.5f, 0.5f);
}

bool QuarnPlane::IsOverWall(float back, float forward, float down) const {
    constexpr float halfWidth = 1.5f;
    return std::ranges::any_of(std::array{-halfWidth, halfWidth}, [&](float side) {
        Vector3 from = object->Position() + Vector3{side, -down, -back};
        return Physics::Raycast(from, Vector3::Forward(), back + forward,
                                LayerMask(Parameters::WallLayer))
            .has_value();
    });
}

// ---- Fight ----

void QuarnPlane::UpdateAttackSpeed() {
    _currentAttackSpeed = 1 / std::max(Stats()->AttackSpeed, 0.01f);
}

void QuarnPlane::Attack() {
    if (!_attackSwitch || (_currentAttackSpeed -= FrameTime()) > 0) return;
    UpdateAttackSpeed();
    WeaponInHand->Shoot();
    WeaponInHand->ShowMuzzleFlash();
}

void QuarnPlane::OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                              bool ignoreCollisionResistance) {
    bool hasWon = GameControlQuarnWing::MyInstance->BossDestroy;  // shots may still be in flight
    if (PlayerDied || hasWon || InvincibilityStarActivated || Stats()->IsInvincible) return;
    if (CollisionResistance && !ignoreCollisionResistance) return;
    if (!ignoreCollisionResistance) CollisionResistance = true;
    damage->ApplyDamageEffect(*object);
    if (!Stats()->DamageControl->AddDamage(damage, damageDealer)) return;
    ParticleManager::ShowAt("PlayerHit", object->Position() + Vector3{0, 0.3f, 0});
    Sound::Play("Player_recieveDamage");
}

// ---- Death and exit ----

// Hidden, not destroyed: the defeat sequence still needs the hero.
void QuarnPlane::DeathSituation() {
    GameControlQuarnWing::MyInstance->AttachToLand(*_quarnPlaneDestructed->object);
    _quarnPlaneDestructed->object->SetActive(true);
    _quarnPlaneDestructed->Destruction();
    DoOnDeath();
    if (HealthUI* bar = PlayerObservable->HealthBar()) bar->Hide();
    object->SetActive(false);
}

void QuarnPlane::OnTriggerEnter(Collider* other) {
    if (other->object->tag == "NextLevel" && !_victory) Leave();
}

// Stops the land, and flies on at the speed at which it was scrolling.
void QuarnPlane::Leave() {
    _victory = true;
    BackgroundMoverWing& land = *GameControlQuarnWing::MyInstance->BackgroundMovingWing;
    _currentMoveSpeedOfBackground = land.GetMoveSpeed();
    land.StartSlowChangeSpeed(0, 0, false);
    object->DestroyAfter(3);
}

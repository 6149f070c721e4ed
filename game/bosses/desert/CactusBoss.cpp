#include "game/bosses/desert/CactusBoss.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Shooting.h"
#include "game/enemies/desert/GroundCracks.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"

DESCRIBE(CactusBossBullet, StraightShot, SpeedOne, SpeedTwo)
DESCRIBE(CactusBoss, NonMatrixMovingEnemies, CactusBossBullet, _crackPrefab, JumpIndicator,
         MiddleLinePos, RightLinePos, LeftLinePos, Lines, DiagonalBullets, BodyToRotateAngle,
         RotationSpeed, LineZAxisSpeedUP, ResetTimerToSpawnBullets, Spread, Gravity, Height)
DESCRIBE_MORE(CactusBoss, StartLineAttack)
MASTER_CALLS(CactusBoss, SyncLineAttack, SyncLineTriggerAnim, SyncShotAttack, SyncZoVazaChargeShoot,
             SyncZoVazaJumpIndicatorShow)

void CactusBoss::CheckContent(ContentReport& report) const {
    report.Check(Lines.size() == 3, "Lines needs exactly three entries");
    report.Check(LineZAxisSpeedUP > 0, "LineZAxisSpeedUP must be above 0");
    report.Check(Gravity < 0 && Height > 0, "Gravity must be below 0, Height above 0");
}

void CactusBoss::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    UpdateLeap();
    if (LineAttack && animator->State() != "Aim") EndLines();  // he died, or the call came late
    if (LineAttack && !IsHeld()) DrawLines();
}

// Never interrupts the death clip: the stage waits for it to end.
void CactusBoss::PlayClip(const char* gesture, float startFraction) {
    if (!IsDead) animator->Play(gesture, 0, startFraction);
}

bool CactusBoss::Aim(float maxDegrees) {
    if (!_target) _target = FindClosestPlayer();
    if (_target)
        TurnTowards(*object, FlatDirection(object->Position(), _target->Position()), maxDegrees);
    return bool(_target);
}

void CactusBoss::GoTo(Vector3 position) {
    _destination = position;
    StartMove();
}

bool CactusBoss::HasArrived() const {
    return IsAt(*object, _destination, 0.2f);
}

void CactusBoss::Move() {
    if (IsBusy()) return;  // the previous master's attack is still running
    TurnTowards(*object, FlatDirection(object->Position(), _destination),
                RotationSpeed * FrameTime());
    StepTowards(*object, _destination, StepLength());
}

// ---- Attacks ----

void CactusBoss::StartAttack() {
    NonMatrixMovingEnemies::StartAttack();
    _timerToSpawnBullets = 0;
    if (AttackType == CactusBossAttackTypes::LineAttack) Share("SyncLineAttack");
    if (AttackType != CactusBossAttackTypes::JumpAttack) return;
    Vector3 position = _target ? _target->Position() : object->Position();
    Share("SyncZoVazaJumpIndicatorShow",
          {!_rightAngle, Arena(1, 1, 1.5f, 3).Clamp(position).Flat()});
}

void CactusBoss::Attack() {
    if (AttackType != CactusBossAttackTypes::ShootAttack) return;  // the others end by themselves
    Aim(RotationSpeed * FrameTime());
    if ((_timerToSpawnBullets -= FrameTime()) > 0) return;
    _timerToSpawnBullets = ResetTimerToSpawnBullets;
    Vector3 rotation = MiddleLinePos->Rotation().EulerAngles();
    rotation.y += Chance().Range(-Spread, Spread);
    Share("SyncShotAttack", {MiddleLinePos->Position(), rotation});
}

static float DistanceToWallOrPlayer(Vector3 position, Vector3 direction) {
    uint32_t layers = AllWalls | LayerMask(LayerNamed("Player"));
    for (const RayHit& hit : Physics::RaycastAll(position, direction, FarAway, layers))
        if (IsWallOrDoor(*hit.collider) || OwningPlayer(*hit.collider)) return hit.distance;
    return 0;
}

// The ground cracks open as far as the shot flies; along the three lines, all the way to the wall.
void CactusBoss::Shoot(Vector3 position, Quaternion rotation, float ::CactusBossBullet::*speed) {
    Sound::Play("Quake_Wizard_GroundCracking");
    Vector3 forward = rotation * Vector3::Forward();
    bool isLine = speed == &::CactusBossBullet::SpeedOne;
    CrackControl::Open(_crackPrefab, position, forward,
                       isLine ? Arena().DistanceToBorder(position, forward)
                              : DistanceToWallOrPlayer(position, forward));
    auto* bullet = static_cast<::CactusBossBullet*>(
        ::Shoot(*this, CactusBossBullet, position, rotation, {.threat = "ZovazaShoot"}));
    if (bullet) bullet->Speed = bullet->*speed;
}

// ---- Three lines ----

void CactusBoss::SyncLineTriggerAnim() {
    PlayClip("Aim");
    Sound::Play("Jumper_Boss_Indicator_Attack");
}

void CactusBoss::SyncLineAttack() {
    LineAttack = true;
    _linesZAxis = 0;
    for (const Ref<DangerSign>& line : Lines) line->object->SetActive(true);
    DrawLines();
}

void CactusBoss::DrawLines() {
    _linesZAxis += LineZAxisSpeedUP;
    for (const Ref<DangerSign>& line : Lines) {
        SceneObject& strip = *line->object;
        float maxLength = Arena().DistanceToBorder(strip.Position(), strip.Forward());
        line->SetStrip(strip.LocalScale().x, std::min(_linesZAxis, maxLength));
    }
}

void CactusBoss::EndLines() {
    LineAttack = false;
    for (const Ref<DangerSign>& line : Lines) line->End();
}

void CactusBoss::StartLineAttack() {
    AttackFinished = true;
    if (!LineAttack) return;  // the master left before drawing them
    EndLines();
    ParticleManager::ShowAt("ApeShockwave", object->Position() + object->Forward() * 1.2f);
    for (const Ref<SceneObject>& line : {MiddleLinePos, RightLinePos, LeftLinePos})
        Shoot(line->Position(), line->Rotation(), &::CactusBossBullet::SpeedOne);
}

// ---- Aimed shots ----

void CactusBoss::SyncZoVazaChargeShoot() {
    PlayClip("Charge");
    Sound::Play("Vuzavuvivi_Attack");
}

void CactusBoss::SyncShotAttack(Vector3 position, Vector3 angles) {
    PlayClip("Charge", 0.7f);  // starting at the kick
    Shoot(position, Quaternion::Euler(angles), &::CactusBossBullet::SpeedTwo);
}

// ---- The jump ----

void CactusBoss::SyncZoVazaJumpIndicatorShow(bool rightAngle, Vector3 position) {
    _rightAngle = rightAngle;
    constexpr float crouch = 0.4f;
    leap.Start(*this, {position, Height, Gravity, JumpIndicator, crouch});
}

void CactusBoss::UpdateLeap() {
    switch (leap.Advance()) {
        case Leap::Crouches:  // the arrows on the marker show where he will fire
            if (leap.Sign()) leap.Sign()->object->SetRotation(PotRotation());
            return PlayClip("Jump");
        case Leap::TakesOff:
            return void(Sound::Play("Jumper_Boss_Jump"));
        case Leap::Lands:
            return Land();
        default:
            return;
    }
}

void CactusBoss::Land() {
    if (IsDead) return;
    PlayClip("Jump", 0.77f);
    Sound::Play("Jumper_Boss_Landing");
    ParticleManager::ShowAt("JumpDownShockwave", object->Position() + Vector3{0, 0.01f, 0});
    BodyToRotateAngle->SetRotation(PotRotation());
    for (const Ref<SceneObject>& spout : DiagonalBullets)
        Shoot(spout->Position(), spout->Rotation(), &::CactusBossBullet::SpeedTwo);
    StopAttack();
    AttackFinished = true;
}

#include "game/enemies/jungle/Mortar.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Mortar, NonMatrixMovingEnemies, Base, Cannon, BulletSpawnPosition, ParabolBulletPrefab,
         minDistance, maxDistance, minAngle, maxAngle, PlayLoadSound)
MASTER_CALLS(Mortar, SyncCanonMoveRPC, SyncMortarRotateMovement)

void Mortar::CheckContent(ContentReport& report) const {
    report.Check(minDistance < maxDistance, "maxDistance must be above minDistance");
    report.Check(minAngle > 0 && maxAngle > 0 && minAngle < 90 && maxAngle < 90,
                 "minAngle and maxAngle must lie between 0 and 90");
}

void Mortar::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    Claim(*object, object->Position());
}

void Mortar::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    if (_isRotatingBarell && !IsHeld()) TiltBarrel();
}

void Mortar::SetTarget(SceneObject* target) {
    _destinationPosition = target->Position();
    _targetDirection = (_destinationPosition - object->Position()).Normalized();
    SendToOthers("SyncMortarRotateMovement", {_targetDirection, _rotationSpeed});
}

void Mortar::CalculateAngle() {
    float distance = Distance(object->Position(), _destinationPosition);
    float fraction = (distance - minDistance) / std::max(maxDistance - minDistance, 0.1f);
    _canonRotationAngle = Lerp(minAngle, maxAngle, fraction);
}

void Mortar::StartRotateBarell() {
    SendToOthers("SyncCanonMoveRPC", {_canonRotationAngle, _barellRotationSpeed});
    _isRotatingBarell = true;
}

void Mortar::TiltBarrel() {
    angle = Lerp(angle, _canonRotationAngle, _barellRotationSpeed * FrameTime());
    Cannon->SetLocalRotation(Quaternion::Euler(angle, 0, 0));
    if (std::abs(angle - _canonRotationAngle) <= 0.1f) FinishRotation = true;
}

void Mortar::PlayLoadSound() {
    Sound::PlayOn("Zudir_Load", object);
}

void Mortar::Attack() {
    StartRoutine(FireLater());
    StopAttack();
}

Routine Mortar::FireLater() {
    animator->SetBool("Fire", true);
    co_await ActiveSeconds(0.4f);
    animator->SetBool("Fire", false);
    Values shot{_destinationPosition, _canonRotationAngle, false};
    Share("SyncEnemyBullet", shot);
}

void Mortar::AttackMultiplayer(Vector3 destination, float barrelAngle, bool) {
    StopRotateBarell();
    Lob(*this, ParabolBulletPrefab, BulletSpawnPosition->Position(), destination, 90 - barrelAngle,
        {.flash = "MortarShoot",
         .sound = "Zudir_shoot",
         .threat = "Zudir_Parabol",
         .impact = destination});
}

void Mortar::SyncMortarRotateMovement(Vector3 direction, float speed) {
    _targetDirection = direction;
    _rotationSpeed = speed;
    StopRoutine(updateMoveClient);
    updateMoveClient = StartRoutine(KeepTurning());
}

Routine Mortar::KeepTurning() {
    for (;; co_await NextFrame()) Move();
}

void Mortar::SyncCanonMoveRPC(float barrelAngle, float speed) {
    _canonRotationAngle = barrelAngle;
    _barellRotationSpeed = speed;
    _isRotatingBarell = true;
}

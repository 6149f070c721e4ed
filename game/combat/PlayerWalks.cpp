#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/stage/StagePause.h"

void Player::SetWaitTime() {
    _waitTimeForDecreasing = WaitTime;
    NumberOfSpikesInTrigger = 0;  // the last level's spikes vanish without a trigger exit
    IsInSpikeTrigger = AddSpikeDamage = false;
    Animator->SetBool("Run", false);
}

void Player::StartAutoMove(Vector3 endAutoMove, bool isFromLevelUp) {
    _autoMove = true;
    _alreadyMove = isFromLevelUp;
    EndAutoMove = endAutoMove;
    Animator->SetBool("Run", true);
    _moveStarted = true;
}

void Player::ContinueAutoMove() {
    if (TriggerAutoMoveCollider) StartAutoMove(EndAutoMove, true);
}

void Player::StopAutoMove() {
    _autoMove = false;
    if (Animator) Animator->SetBool("Run", false);
    _moveStarted = false;
}

void Player::WalkToEnd() {
    if (IsStagePaused()) {
        _alreadyMove = true;
        return;
    }
    float speed = 2 * (NavMesh ? NavMesh->speed : 1) * FrameTime();
    Vector3 direction = (EndAutoMove - object->Position()).Normalized().Flat();
    if (direction != Vector3{})
        object->SetRotation(Slerp(object->Rotation(), Quaternion::Look(direction), speed));
    object->SetPosition(MoveTowards(object->Position(), EndAutoMove, speed));
}

void Player::PlayerWanishing(bool wanish, Vector3 effectPosition) {
    WanishingTriggered = wanish;
    if (!wanish) return object->SetLocalScale(_prevScale);
    _prevScale = object->LocalScale();
    object->SetLocalScale({});
    if (PortalWanishEffect) Create(PortalWanishEffect, effectPosition);
}

void Player::SetSize(float size) {
    Vector3 scale = Vector3::One() * size;
    if (WanishingTriggered)
        _prevScale = scale;
    else
        object->SetLocalScale(scale);
}

void Player::StopAnimMove() {
    Animator->SetBool("Run", false);
    ResetMove();
}

void Player::ResetMove() {
    if (!_autoMove) _moveStarted = false;
}

// The hammer appears while the hero stands on a tower's building site, and disappears when he runs
// on.
void Player::UpdateBuildPose(bool isSteering) {
    bool isHammering = BuildingTower && !isSteering;
    if (std::exchange(_isHammering, isHammering) == isHammering) return;
    if (_weaponContainer) _weaponContainer->SetActive(!isHammering);
    Animator->SetBool("Build", isHammering);
}

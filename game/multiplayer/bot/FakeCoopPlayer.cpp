#include "game/multiplayer/bot/FakeCoopPlayer.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/physics/Physics.h"
#include "game/combat/EscortTarget.h"
#include "game/multiplayer/bot/FakeCoopBrain.h"
#include "game/stage/ResourcesManager.h"

DESCRIBE(FakeCoopPlayer, BotPartner, BehaviourControler, CheckThreatTime, TestingThreat)

void FakeCoopPlayer::OnCreate() {
    if (!Instance) Instance = this;
    BotPartner::OnCreate();
    if (ResourcesManager::Instance) {
        auto& partners = ResourcesManager::Instance->FakeCoopPlayers;
        IndexInList = int(partners.size());
        partners.push_back(this);
    }
    Brain = object->Add<FakeCoopBrain>();
}

void FakeCoopPlayer::OnStageStart() {
    BotPartner::OnStageStart();
    Brain->OnStageStart();
}
void FakeCoopPlayer::OnLevelParametersInitialize() {
    Brain->OnLevelParametersInitialize();
}
void FakeCoopPlayer::OnStageEnd() {
    Brain->OnStageEnd();
    BotPartner::OnStageEnd();
}
void FakeCoopPlayer::BeginMoving() {
    Brain->Waiting = false;
    Brain->ChangeBehaviourState(FakeCoopPlayerState::Move);
}
void FakeCoopPlayer::Rest() {
    Brain->Waiting = true;
    Brain->ChangeBehaviourState(FakeCoopPlayerState::Idle);
}
void FakeCoopPlayer::OnPauseChanged(bool isPaused) {
    Brain->ChangeGamePauseState(isPaused);
}
void FakeCoopPlayer::OnDowned() {
    Brain->PrevState = Brain->CurrentState;
    Brain->ChangeBehaviourState(FakeCoopPlayerState::Death);
}
void FakeCoopPlayer::OnRevived() {
    Brain->ChangeBehaviourState(Brain->PrevState);
}

void FakeCoopPlayer::FindClosestEnemy() {
    BotPartner::FindClosestEnemy();
    if (ClossestEnemyVisibility == EnemyVisibility::Unvisible)
        Brain->MoveToLineOfSight(*ClossestEnemy);
}

void FakeCoopPlayer::Act() {
    if (EscortTarget::Present) Follow(*EscortTarget::Present);
    Brain->CurrentThreatTimeCheck -= FrameTime();
    if (BulletDetector && SeesBulletComing()) DodgeBullet();
    if (_dodgeEndStateBulletsTime > 0 && (_dodgeEndStateBulletsTime -= FrameTime()) <= 0) {
        DestinationToMove = _nextLvlDestination;
        if (Brain->Waiting) Brain->ChangeBehaviourState(FakeCoopPlayerState::Idle);
    }
}

// Goes to the nearer front corner of a cart that waits for an escort.
void FakeCoopPlayer::Follow(const EscortTarget& escorted) {
    _waitTimeToMoveCart -= FrameTime();
    if (_waitTimeToMoveCart > 0 || !escorted.IsWaiting()) return;
    _waitTimeToMoveCart = Chance().Range(6.0f, 10.0f);
    const SceneObject& cart = *escorted.object;
    Vector3 position = object->Position(), front = cart.Position() + cart.Forward() * 2.5f;
    Vector3 left = front - cart.Right(), right = front + cart.Right();
    DestinationToMove = Distance(position, right) <= Distance(position, left) ? right : left;
    DestinationToMove.y = 0.05f;
    Brain->ChangeBehaviourState(FakeCoopPlayerState::Move);
}

// ---- Late shots ----

bool FakeCoopPlayer::SeesBulletComing() const {
    constexpr float detectionRadius = 2.7f, step = 1.3f, width = 0.5f;
    Vector3 position = object->Position(), ahead = position + object->Forward() * step;
    for (Collider* found :
         Physics::OverlapSphere(position + Vector3{0, 0.7f, 0}, detectionRadius)) {
        const SceneObject& bullet = *found->object;
        if (bullet.tag != "Bullet" || bullet.layer == object->layer) continue;
        Vector3 offset = (ahead - bullet.Position()).Flat();
        Vector3 heading = bullet.Forward().Flat().Normalized();
        float along = Dot(offset, heading);
        if (along > 0 && (offset - heading * along).Length() < width) return true;
    }
    return false;
}

void FakeCoopPlayer::DodgeBullet() {
    constexpr float step = 2;
    BulletDetector = false;
    _nextLvlDestination = DestinationToMove;
    _dodgeEndStateBulletsTime = 0.5f;
    DestinationToMove =
        object->Position() + object->Right() * (Chance().Range(0, 2) == 0 ? step : -step);
    Brain->ChangeBehaviourState(FakeCoopPlayerState::Move);
}

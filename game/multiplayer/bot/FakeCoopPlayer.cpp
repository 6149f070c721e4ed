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
    const SceneObject& it = *escorted.object;
    Vector3 place = object->Position(), front = it.Position() + it.Forward() * 2.5f;
    Vector3 left = front - it.Right(), right = front + it.Right();
    DestinationToMove = Distance(place, right) <= Distance(place, left) ? right : left;
    DestinationToMove.y = 0.05f;
    Brain->ChangeBehaviourState(FakeCoopPlayerState::Move);
}

// ---- Late shots ----

bool FakeCoopPlayer::SeesBulletComing() const {
    constexpr float near = 2.7f, step = 1.3f, width = 0.5f;
    Vector3 place = object->Position(), ahead = place + object->Forward() * step;
    for (Collider* found : Physics::OverlapSphere(place + Vector3{0, 0.7f, 0}, near)) {
        const SceneObject& bullet = *found->object;
        if (bullet.tag != "Bullet" || bullet.layer == object->layer) continue;
        Vector3 way = (ahead - bullet.Position()).Flat();
        Vector3 heading = bullet.Forward().Flat().Normalized();
        float along = Dot(way, heading);
        if (along > 0 && (way - heading * along).Length() < width) return true;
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

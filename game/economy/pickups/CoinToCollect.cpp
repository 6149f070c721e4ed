#include "game/economy/pickups/CoinToCollect.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/economy/pickups/CoinSpawnPlace.h"
#include "game/stage/GameControl.h"

DESCRIBE(CoinToCollect, Component, _gravity, _heightForSecondJumpMin, _heightForSecondJumpMax,
         _rotatespeed, _moveSpeed, _delayForAnimation, _delayForAnimationForBoss, _delayForMove,
         StartMoving)

static constexpr float restingHeight = 0.5f;

void CoinToCollect::CheckContent(ContentReport& report) const {
    report.Check(_gravity > 0, "_gravity must be above 0");
    report.Check(_moveSpeed > 0, "_moveSpeed must be above 0");
}

void CoinToCollect::OnFirstFrame() {
    if (_layer == Parameters::BossLayer) _delayForAnimation = _delayForAnimationForBoss;
    bool isFightOver = GameControl::Instance && GameControl::Instance->EnemyDictionary.IsEmpty();
    if (Animator* animator = object->Get<Animator>()) animator->SetBool("Shine", isFightOver);
    if (_mergedCoin)
        _state = State::Resting;
    else
        Jump(_destination, _height);
}

// Starts an arc that peaks `height` above its start.
void CoinToCollect::Jump(Vector3 destination, float height) {
    Vector3 toDestination = destination - object->Position();
    float duration = std::sqrt(2 * height / _gravity) +
                     std::sqrt(2 * std::abs(height - toDestination.y) / _gravity);
    _velocity = toDestination.Flat() / duration + Vector3{0, std::sqrt(2 * _gravity * height), 0};
}

void CoinToCollect::OnFrame() {
    if (!GameControl::Instance) return;
    if (_state != State::Resting) Fly();
    if (_move) {
        Player* hero = Player::Instance.Get();
        if (!hero || GameControl::Instance->IsPaused()) return;
        Vector3 position = object->Position(), target = hero->object->Position();
        target.y = position.y;
        object->SetPosition(MoveTowards(position, target, _moveSpeed * FrameTime()));
        constexpr float reach = 0.6f;
        if (Distance(object->Position(), target) < reach) Vanish();
        return;
    }
    if (_isMovingToAveragePos) MoveToMergePoint();
    if (_state == State::Resting)
        object->SetRotation(Quaternion::Euler(0, _rotatespeed * FrameTime(), 0) *
                            object->Rotation());
    if (!_doAnimOnce && CanGather()) Gather();
}

void CoinToCollect::Gather() {
    if (!std::exchange(_doAnimOnce, true)) StartRoutine(DelayForAnim());
}

void CoinToCollect::Fly() {
    _velocity.y -= _gravity * FrameTime();
    Vector3 position = object->Position() + _velocity * FrameTime();
    if (_velocity.y < 0 && position.y < restingHeight) {
        position.y = restingHeight;
        object->SetPosition(position);
        if (_state == State::SecondJump) {
            _state = State::Resting;
            return;
        }
        _state = State::SecondJump;
        Vector3 end = _destinationForSecondJump;
        end.y = restingHeight;
        Jump(end, Chance().Range(_heightForSecondJumpMin, _heightForSecondJumpMax));
        return;
    }
    object->SetPosition(position);
}

void CoinToCollect::SetMovingPos(Vector3 pos) {
    _movePos = pos;
    _isMovingToAveragePos = true;
    _state = State::Resting;
}

void CoinToCollect::MoveToMergePoint() {
    GameControl& stage = *GameControl::Instance;
    if (stage.IsPaused() || stage.IsStageFinished() || stage.EnemyDictionary.IsEmpty()) return;
    Vector3 position = object->Position();
    Vector3 target{_movePos.x, position.y, _movePos.z};
    object->SetPosition(MoveTowards(position, target, _moveSpeed * FrameTime()));
    if (Distance(object->Position(), target) < 0.1f) Vanish();
}

// A boss's coins wait until the last one has spawned.
bool CoinToCollect::CanGather() const {
    GameControl& stage = *GameControl::Instance;
    if (!stage.EnemyDictionary.IsEmpty() || !stage.IsStageFinished()) return false;
    return _layer != Parameters::BossLayer || !_coinSpawnPlace || _coinSpawnPlace->FountainFinished;
}

Routine CoinToCollect::DelayForAnim() {
    co_await Seconds(_delayForAnimation);
    while (_state != State::Resting) co_await NextFrame();
    if (Animator* animator = object->Get<Animator>()) animator->SetTrigger("Move");
}

void CoinToCollect::StartMoving() {
    StartRoutine(DelayForMove());
}

Routine CoinToCollect::DelayForMove() {
    co_await Seconds(_delayForMove);
    _move = true;
    if (!Sound::IsPlaying("CollectCoins")) Sound::Play("CollectCoins");  // one sound for all
}

void CoinToCollect::Vanish() {
    if (_coinSpawnPlace) std::erase(_coinSpawnPlace->CoinsInCluster, Ref(object));
    object->Destroy();
}

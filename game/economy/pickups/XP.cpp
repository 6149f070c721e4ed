#include "game/economy/pickups/XP.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/stage/GameControl.h"
#include "game/stage/ResourcesManager.h"

DESCRIBE(XP, Component, RotationSpeed, _GoUpSpeed, _GoToPlayerSpeed, _trail)

void XP::CheckContent(ContentReport& report) const {
    report.Check(_GoUpSpeed > 0 && _GoToPlayerSpeed > 0,
                 "_GoUpSpeed and _GoToPlayerSpeed must be above 0");
    report.Check(object->Parent() != nullptr, "must be on a child of the piece, not on its root");
}

void XP::Scatter(const Template<>& piece, int count, Vector3 place) {
    for (int i = 0; i < count; ++i) {
        float x = Chance().Range(-1.0f, 1.0f), z = Chance().Range(-1.0f, 1.0f);
        Create(piece, place + Vector3{x, place.y + 0.4f, z},
               Quaternion::Euler(0, Chance().Range(0.0f, 360.0f), 0));
    }
}

void XP::OnFirstFrame() {
    Collider* collider = object->Get<Collider>();
    if (collider && GameControl::Instance && !GameControl::Instance->BonusLevel)
        collider->SetEnabled(false);
    FindTarget();
}

// The players get the pieces in turn, across all levels of a run.
void XP::FindTarget() {
    GameControl* stage = GameControl::Instance.Get();
    if (!stage || !Player::Instance) return;
    if (!GameSettings::IsSinglePlayer()) return TargetNextPlayer();
    bool isBotsTurn = BotPartner::Instance && stage->TargetIndex != 0;
    if (BotPartner::Instance) stage->TargetIndex = isBotsTurn ? 0 : 1;
    _target = isBotsTurn ? BotPartner::Instance->object : Player::Instance->object;
}

void XP::TargetNextPlayer() {
    if (!ResourcesManager::Instance) return;
    auto& players = ResourcesManager::Instance->AllPlayers;
    std::erase_if(players, [](auto& player) { return !player; });
    if (players.empty()) return object->Parent()->Destroy();
    int& turn = GameControl::Instance->TargetIndex;
    if (++turn >= int(players.size())) turn = 0;
    _target = players[size_t(turn)]->object;
}

void XP::StartCoinMove(Vector3 position) {
    _targetPosition = position;
    _startMove = true;
}

void XP::ManualCoinGather() {
    if (!_startMoveFlag) StartRoutine(Coroutine_StartCoinMove());
}

void XP::EnableTrail() {
    if (_trail) _trail->SetActive(true);
}

void XP::OnFrame() {
    GameControl* stage = GameControl::Instance.Get();
    if (!stage || stage->IsPaused()) return;
    if (_startMove && !_startMoveFlag && !stage->IsStageFinished()) {
        object->SetPosition(
            MoveTowards(object->Position(), _targetPosition, _GoToPlayerSpeed * FrameTime()));
        if (Distance(object->Position(), _targetPosition) < 0.1f) {
            object->SetPosition(_targetPosition);
            IsAtPosition = true;
        }
    } else if (stage->EndStageFlag && Player::Instance && !_startMoveFlag) {
        _startMove = false;
        ManualCoinGather();
    }
    object->SetRotation(Quaternion::Euler(0, RotationSpeed, 0) * object->Rotation());
}

Routine XP::Coroutine_StartCoinMove() {
    if (_startMove) co_return;
    _startMoveFlag = true;
    Vector3 start = object->Position();
    for (float progress = 0; progress <= 1; progress += FrameTime() * _GoUpSpeed) {
        object->SetPosition(start + Vector3::Up() * progress);
        co_await NextFrame();
    }
    start += Vector3::Up();
    co_await Seconds(0.2f);
    float distance = 0;
    for (float progress = 0; progress <= 1;) {
        if (!_target) {
            FindTarget();
            distance = 0;
        }
        if (_target) {
            if (distance == 0)
                distance = std::max(Distance(object->Position(), _target->Position()), 0.1f);
            object->SetPosition(Lerp(start, _target->Position(), progress));
            progress += FrameTime() * _GoToPlayerSpeed / distance;
        }
        co_await NextFrame();
    }
    if (!Sound::IsPlaying("CollectCoins")) Sound::Play("CollectCoins");  // one sound for all
    for (float secondsLeft = 0.2f; secondsLeft > 0; secondsLeft -= FrameTime()) {
        if (!_target) FindTarget();
        if (_target) object->SetPosition(_target->Position());
        co_await NextFrame();
    }
    object->Parent()->Destroy();
}

// What the bot partner does in each state of its decision animator.
#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/navigation/Agent.h"
#include "game/combat/EscortTarget.h"
#include "game/multiplayer/bot/FakeCoopBrain.h"
#include "game/multiplayer/bot/FakeCoopPlayer.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/stage/GameControl.h"
#include "game/stage/StagePause.h"

using State = FakeCoopPlayerState;

class FakeCoopState : public StateBehaviour {
public:
    void OnEnter(Animator& animator) override {
        if (!_owner) _owner = animator.object->GetInParents<FakeCoopPlayer>();
        Enter();
    }
    void OnUpdate(Animator&) override {
        if (GameControl::Instance) Update();
    }
    void OnExit(Animator&) override { Exit(); }

protected:
    virtual void Enter() = 0;
    virtual void Update() {}
    virtual void Exit() {}

    void StopRunning() {
        _owner->AnimationControler->SetBool("Run", false);
        _owner->Agent->isStopped = true;
    }
    void Change(State state) { _owner->Brain->ChangeBehaviourState(state); }

    Ref<FakeCoopPlayer> _owner;
};

class FakeCoopIdleState : public FakeCoopState {
    void Enter() override { StopRunning(); }

    void Update() override {
        if (IsStagePaused()) return;
        if (_owner->HasEnemies()) {
            _owner->FindClosestEnemy();
            bool mustLook = _owner->Brain->CurrentState == State::Move;  // to see a hidden enemy
            if (_owner->ClossestEnemy && !mustLook) Change(State::Attack);
        } else if (!_owner->Brain->Waiting && !EscortTarget::Present) {
            Change(State::Move);
        }
    }
};

class FakeCoopMoveState : public FakeCoopState {
    void Enter() override {
        constexpr float speed = 5, near = 2;
        _owner->AnimationControler->SetBool("Run", true);
        _owner->Agent->isStopped = false;
        BeginMoving();
        float distance = Distance(_owner->object->Position(), _currentvDestinationToMove);
        _moveTime = distance <= near ? 1 : distance / speed;
        _owner->ChargeSpecialAttack = true;
    }

    void Update() override {
        bool mustChoose = IsStagePaused() && ExperienceLevelController::IsLevelUpPending();
        if (mustChoose && !EscortTarget::Present) return Change(State::Idle);
        _moveTime -= FrameTime();
        if (_owner->DestinationToMove != _currentvDestinationToMove) BeginMoving();
        bool isLeaving =
            _owner->Brain->EndState && !_owner->Brain->Waiting && !_owner->HasEnemies();
        if (!isLeaving && (_moveTime <= 0 || HasArrived()))
            Change(_owner->HasEnemies() ? State::Attack : State::Idle);
        else if (_owner->HasEnemies() &&
                 _owner->ClossestEnemyVisibility == EnemyVisibility::Unvisible)
            _owner->Brain->SearchForVisibleEnemy();
    }

    void Exit() override {
        StopRunning();
        _owner->ChargeSpecialAttack = false;
    }

    void BeginMoving() {
        _currentvDestinationToMove = _owner->DestinationToMove;
        _owner->Agent->SetDestination(_currentvDestinationToMove);
    }
    bool HasArrived() const {
        return Distance(_owner->object->Position(), _currentvDestinationToMove) <= 0.2f;
    }

    float _moveTime = 0;  // seconds left to get there
    Vector3 _currentvDestinationToMove;
};

class FakeCoopAttackState : public FakeCoopState {
    void Enter() override { StopRunning(); }

    void Update() override {
        _owner->LookAtEnemy();
        _owner->Attack();
        _owner->Brain->ThreatDetection();
        if (!_owner->ClossestEnemy) Change(State::Idle);
    }
};

class FakeCoopDeathState : public FakeCoopState {
    void Enter() override {
        StopRunning();
        _owner->AnimationControler->SetBool("DeathBool", true);
    }
    void Exit() override { _owner->AnimationControler->SetBool("DeathBool", false); }
};

DESCRIBE(FakeCoopIdleState, StateBehaviour)
DESCRIBE(FakeCoopMoveState, StateBehaviour)
DESCRIBE(FakeCoopAttackState, StateBehaviour)
DESCRIBE(FakeCoopDeathState, StateBehaviour)

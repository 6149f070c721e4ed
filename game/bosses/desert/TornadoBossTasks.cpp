#include "game/bosses/desert/TornadoBoss.h"

class TornadoBossMoveAction : public StrollTask {};

class TornadoBossRotateAction : public GlideTurnTask {
    float Tolerance() const override { return 0.1f; }
};

// Fails after AttackTimes attacks of this kind in a row.
class TornadoBossAttackAction : public AttackTask<TornadoBoss> {
public:
    TornadoBossAttackTypes AttackType = TornadoBossAttackTypes::RotatingTornado;
    int AttackTimes = 2;

private:
    void OnStart() override {
        bool isOther = enemy->AttackType != AttackType;
        _numOfAttackTimes = isOther ? 0 : _numOfAttackTimes + 1;
        if (_numOfAttackTimes >= AttackTimes) return Refuse();
        Choose(AttackType);
        AttackTask::OnStart();
    }

    int _numOfAttackTimes = 0;
};

class TornadoBossRotatingTornadoAttackAction : public TornadoBossAttackAction {};

class TornadoBossCircleTornadoAttackAction : public TornadoBossAttackAction {
public:
    TornadoBossCircleTornadoAttackAction() { AttackType = TornadoBossAttackTypes::CircleTornado; }
};

class TornadoBossForwardTornadoAttackAction : public TornadoBossAttackAction {
public:
    TornadoBossForwardTornadoAttackAction() { AttackType = TornadoBossAttackTypes::ForwardTornado; }
};

DESCRIBE(TornadoBossMoveAction, StrollTask)
DESCRIBE(TornadoBossRotateAction, TurnTask)
DESCRIBE(TornadoBossAttackAction, TreeTask, AttackType, AttackTimes)
DESCRIBE(TornadoBossRotatingTornadoAttackAction, TornadoBossAttackAction)
DESCRIBE(TornadoBossCircleTornadoAttackAction, TornadoBossAttackAction)
DESCRIBE(TornadoBossForwardTornadoAttackAction, TornadoBossAttackAction)

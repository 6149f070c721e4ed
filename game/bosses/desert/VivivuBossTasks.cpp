#include "game/bosses/desert/VivivuBoss.h"
#include "game/combat/Arena.h"

class VivivuMoveAction : public GlideTask {
    void OnStart() override {
        constexpr float away = 3;
        GlideTask::OnStart();
        Vector3 position = Spot(Arena(2, 2, 2, 4)).AwayFrom(object->Position(), away).Choose();
        enemy->GetRandomXandZ(position.x, position.z);
    }
};

class VivivuRotateAction : public TurnTask {};

// No attack runs twice in a row.
template <VivivuBossAttackTypes Kind>
class VivivuAttack : public AttackTask<VivivuBoss> {
protected:
    void OnStart() override {
        if (!Choose(Kind)) return Refuse();
        AttackTask::OnStart();
    }
};

class VivivuFirstAttackAction : public VivivuAttack<VivivuBossAttackTypes::OnPlayerPositionAttack> {
};
class VivivuSecondAttackAction : public VivivuAttack<VivivuBossAttackTypes::DroperAttack> {};
class VivivuThirdAttackAction : public VivivuAttack<VivivuBossAttackTypes::SprayingBombAttack> {};
class VivivuFifthAttackAction : public VivivuAttack<VivivuBossAttackTypes::StretchingAttack> {};

// Flies to the middle, from where her breath reaches far.
class VivivuMoveToFiringPosAction : public TimedTask<VivivuBoss> {
    void OnStart() override {
        if (!Choose(VivivuBossAttackTypes::FiringAttack)) return Refuse();
        Vector3 position = Spot(Arena(4, 4, 6, 6)).Choose();
        enemy->GetRandomXandZ(position.x, position.z);
        enemy->StartMove();
    }
    bool IsDone() override { return enemy->AtDestination(); }
    void OnEnd() override {
        if (enemy) enemy->StopMove();
    }
};

class VivivuFourthAttackAction : public AttackTask<VivivuBoss> {};

// Fails unless she is below the floor. A client that takes her over may also find her there.
class VivivuShowAction : public TimedTask<VivivuBoss> {
    void OnStart() override {
        if (!enemy->IsMelting()) return Refuse();
        enemy->Reappear();
    }
    bool IsDone() override { return !enemy->IsHidden && enemy->AttackFinished; }
    bool MustResume() const override { return true; }
};

DESCRIBE(VivivuMoveAction, GlideTask)
DESCRIBE(VivivuRotateAction, TurnTask)
DESCRIBE(VivivuFirstAttackAction, TreeTask)
DESCRIBE(VivivuSecondAttackAction, TreeTask)
DESCRIBE(VivivuThirdAttackAction, TreeTask)
DESCRIBE(VivivuFifthAttackAction, TreeTask)
DESCRIBE(VivivuMoveToFiringPosAction, TreeTask)
DESCRIBE(VivivuFourthAttackAction, TreeTask)
DESCRIBE(VivivuShowAction, TreeTask)

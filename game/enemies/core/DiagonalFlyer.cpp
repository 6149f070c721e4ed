#include "game/enemies/core/DiagonalFlyer.h"

#include "game/combat/Arena.h"
#include "game/combat/Walls.h"
#include "game/stage/StagePause.h"

DESCRIBE(DiagonalFlyer, NonMatrixMovingEnemies, RayDistance)
DESCRIBE(DiagonalTask, TreeTask)

void DiagonalFlyer::SetDirection(int diagonal) {
    object->SetRotation(Quaternion::Euler(0, 45 + 90 * float(diagonal), 0));
}

void DiagonalFlyer::OnFrame() {
    if (!IsStagePaused() && DrainIfOutside(*this)) _outofBounds = true;
    NonMatrixMovingEnemies::OnFrame();
}

void DiagonalFlyer::Move() {
    object->SetPosition(object->Position() + object->Forward() * StepLength());
    if (BounceOff(*object, RayDistance)) OnBounce();
}

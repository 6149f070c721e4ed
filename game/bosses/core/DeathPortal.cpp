#include "game/bosses/core/DeathPortal.h"

#include "engine/SceneObject.h"
#include "game/stage/GameControl.h"

DESCRIBE(VizuPortal, Component, DestroyVizu)
DESCRIBE(VizuDestroyed, Component, Portal, SpawnPos, Timer, PortalOn)

void VizuPortal::DestroyVizu() {
    if (_vizu) _vizu->Destroy();
    if (GameControl::Instance) GameControl::Instance->BossAlive = false;
}

void VizuDestroyed::PortalOn() {
    if (!std::exchange(_animOnce, true)) StartRoutine(OpenPortal());
}

Routine VizuDestroyed::OpenPortal() {
    co_await Seconds(Timer);
    Vector3 place = SpawnPos->Position().Flat();
    SceneObject* opened = Create(Portal, place, Quaternion::Euler(-90, 0, 0));
    VizuPortal* portal = opened ? opened->Get<VizuPortal>() : nullptr;
    if (portal) portal->SetVizu(object);
}

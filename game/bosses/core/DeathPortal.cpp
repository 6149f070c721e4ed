#include "game/bosses/core/DeathPortal.h"

#include "engine/SceneObject.h"
#include "game/stage/Roster.h"

DESCRIBE(VizuPortal, Component, DestroyVizu)
DESCRIBE(VizuDestroyed, Component, Portal, SpawnPos, Timer, PortalOn)

void VizuPortal::DestroyVizu() {
    if (_vizu) _vizu->Destroy();
    if (Roster::Present) Roster::Present->BossAlive = false;
}

void OpenDeathPortal(const Template<>& portal, SceneObject& dead, Vector3 position) {
    SceneObject* opened = Create(portal, position.Flat(), Quaternion::Euler(-90, 0, 0));
    VizuPortal* vizuPortal = opened ? opened->Get<VizuPortal>() : nullptr;
    if (vizuPortal) vizuPortal->SetVizu(&dead);
}

void VizuDestroyed::PortalOn() {
    if (!std::exchange(_animOnce, true)) StartRoutine(OpenPortal());
}

Routine VizuDestroyed::OpenPortal() {
    co_await Seconds(Timer);
    OpenDeathPortal(Portal, *object, SpawnPos->Position());
}

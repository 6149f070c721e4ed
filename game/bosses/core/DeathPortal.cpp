#include "game/bosses/core/DeathPortal.h"

#include "engine/SceneObject.h"
#include "game/stage/Roster.h"

DESCRIBE(VizuPortal, Component, DestroyVizu)
DESCRIBE(VizuDestroyed, Component, Portal, SpawnPos, Timer, PortalOn)

void VizuPortal::DestroyVizu() {
    if (_vizu) _vizu->Destroy();
    if (Roster::Present) Roster::Present->BossAlive = false;
}

void OpenDeathPortal(const Template<>& portal, SceneObject& dead, Vector3 place) {
    SceneObject* opened = Create(portal, place.Flat(), Quaternion::Euler(-90, 0, 0));
    VizuPortal* taker = opened ? opened->Get<VizuPortal>() : nullptr;
    if (taker) taker->SetVizu(&dead);
}

void VizuDestroyed::PortalOn() {
    if (!std::exchange(_animOnce, true)) StartRoutine(OpenPortal());
}

Routine VizuDestroyed::OpenPortal() {
    co_await Seconds(Timer);
    OpenDeathPortal(Portal, *object, SpawnPos->Position());
}

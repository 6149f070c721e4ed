#include "game/enemies/snow/DrillEgg.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/stage/StagePause.h"

DESCRIBE(DrillEgg, Component, Gravity, Height, LittleDrill)

void DrillEgg::CheckContent(ContentReport& report) const {
    report.Check(Gravity < 0 && Height > 0, "Gravity must be below 0, Height above 0");
}

void DrillEgg::OnFirstFrame() {
    flight.Launch(*object->Get<Body>(), _dest, Height, Gravity);
}

void DrillEgg::OnFrame() {
    Body& body = *object->Get<Body>();
    if (IsStagePaused()) return IsPausedByButton() ? flight.Hold(body) : object->Destroy();
    flight.FallToDestination(body);
    if (object->Position().y <= 0) Hatch();
}

void DrillEgg::Hatch() {
    object->Destroy();
    if (!PhotonNetworkExtension::ControlsEnemies()) return;
    EnemyBehavior* drill =
        CreateEnemy(LittleDrill, object->Position().Flat(), Quaternion::Euler(0, 180, 0));
    if (drill) JoinFight(*drill, "JoinRemote");
}

#include "game/enemies/core/ParabolFireBullet.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/combat/OwningPlayer.h"

DESCRIBE(ParabolFireBullet, ParabolBullet, FireObject, IsPoison)

void ParabolFireBullet::CheckContent(ContentReport& report) const {
    report.Check(bool(FireObject), "FireObject is missing");
    ParabolBullet::CheckContent(report);
}

void ParabolFireBullet::OnFirstFrame() {
    if (!ManualFireFlag) ParabolBullet::OnFirstFrame();
}

void ParabolFireBullet::ManualFire() {
    ManualFireFlag = false;
    if (HasStarted()) ParabolBullet::OnFirstFrame();
}

void ParabolFireBullet::OnFrame() {
    ManualFireFlag ? EnemyShot::OnFrame() : ParabolBullet::OnFrame();
}

void ParabolFireBullet::Fly() {
    if (!ManualFireFlag) ParabolBullet::Fly();
}

void ParabolFireBullet::OnTriggerEnter(Collider* other) {
    if (PlayerBehavior* player = OwningPlayer(*other)) return Strike(*player, IsPoison);
    if (IsWallOrDoor(*other)) object->Destroy();
}

void ParabolFireBullet::Land() {
    SpawnGroundHazard(FireObject);
    ExplosionEffect();
}

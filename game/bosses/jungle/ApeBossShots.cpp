#include "game/bosses/jungle/ApeBossShots.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "game/bosses/jungle/ApeBoss.h"
#include "game/combat/Arena.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/PlayerBehavior.h"
#include "game/stage/StagePause.h"

DESCRIBE(ApeRocket, HomingRocket)
DESCRIBE(ApeMountainSC, Component, Child, UpSpeed, DownMovementSpeed, TimeToGoDown, RotationAngle)
DESCRIBE(LaserBeamVizuRotation, Component, _rotationSpeed)

// ---- Rockets ----

void ApeRocket::ReportGone() const {
    if (auto* vizu = dynamic_cast<ApeBoss*>(Owner.Get())) --vizu->RocketNumbers;
}

void ApeRocket::ExplodeAt(float height) {
    ReportGone();
    HomingRocket::ExplodeAt(height);
}

void ApeRocket::OnBlocked() {
    ReportGone();
    HomingRocket::OnBlocked();
}

// ---- Rocks ----

void ApeMountainSC::SetDamage(int damage, Ref<CharacterBehavior> ape) {
    _damage = damage;
    _ape = ape;
}

void ApeMountainSC::OnFirstFrame() {
    float x = Chance().Range(-RotationAngle, RotationAngle);
    int y = Chance().Range(0, 360);
    float z = Chance().Range(-RotationAngle, RotationAngle);
    Child->SetLocalRotation(Quaternion::Euler(x, float(y), z));
}

void ApeMountainSC::OnFrame() {
    if (IsStagePaused()) return;
    Child->SetLocalPosition(MoveTowards(Child->LocalPosition(), {}, UpSpeed * FrameTime()));
    if ((TimeToGoDown -= FrameTime()) > 0) return;
    object->SetPosition(object->Position() - Vector3{0, DownMovementSpeed * FrameTime(), 0});
    if (object->Position().y < Arena().from.y - 2) object->Destroy();
}

void ApeMountainSC::OnTriggerEnter(Collider* other) {
    if (PlayerBehavior* player = OwningPlayer(*other))
        player->OnTakeDamage(std::make_shared<CollisionDamage>(_damage), _ape, false);
}

// ---- The beam ----

void LaserBeamVizuRotation::OnFrame() {
    object->SetLocalRotation(object->LocalRotation() *
                             Quaternion::Euler(0, 0, _rotationSpeed * UnscaledFrameTime()));
}

#include "game/level/traps/Arrows.h"

#include "engine/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/PlayerBehavior.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/DangerSign.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(ArrowsObstacle, Launcher, _arrowPrefab, _arrowSpeed, _arrowFiringTime, _startingTime)
DESCRIBE(Arrow, PatientShot)

void ArrowsObstacle::OnFirstFrame() {
    Launcher::OnFirstFrame();
    untilVolley = _arrowFiringTime;
}

void ArrowsObstacle::OnFrame() {
    if (IsStagePaused()) return;
    if (_startingTime > 0 && (_startingTime -= FrameTime()) > 0) return;
    if (CountDown(_arrowFiringTime)) Shoot();
}

void ArrowsObstacle::ShapeMarker(DangerSign& line, const SceneObject& muzzle) const {
    auto wall = WallAhead(muzzle, FarAway, AllWalls);
    line.object->SetRotation(muzzle.Rotation());
    line.SetStrip(0.55f, wall ? wall->distance : 20);
}

void ArrowsObstacle::Shoot() {
    Sound::Play("Arrow_Shot");
    for (Projectile* shot : ShootFrom(ActiveMuzzles(), _arrowPrefab, nullptr)) {
        auto* arrow = static_cast<class Arrow*>(shot);
        arrow->Speed = _arrowSpeed;
        arrow->SetDamage(ShotDamage);
        arrow->OwnerGO = object;
        SceneObject* flash = ParticleManager::ShowAt("ArrowUprise", arrow->object->Position(), 1);
        if (flash) flash->SetRotation(arrow->object->Rotation());
    }
}

void Arrow::OnTriggerEnter(Collider* other) {
    for (SceneObject* ancestor = other->object; ancestor; ancestor = ancestor->Parent())
        if (OwnerGO == ancestor) return;
    PatientShot::OnTriggerEnter(other);
}

void Arrow::Hit(PlayerBehavior& player) {
    player.OnTakeDamage(std::make_shared<RangedDamage>(Damage, Owner), Owner, true);
}

void Arrow::End() {
    ParticleManager::ShowAt("EnvironmentEffect", object->Position());
    PatientShot::End();
}

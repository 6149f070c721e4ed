#include "game/level/traps/Arrows.h"

#include "engine/Clock.h"
#include "engine/physics/Collider.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/PlayerBehavior.h"
#include "game/enemies/core/Walls.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(ArrowsObstacle, Launcher, _arrowPrefab, sign, _arrowSpeed, _arrowFiringTime, _startingTime)
DESCRIBE(Arrow, PatientShot)

void ArrowsObstacle::OnFirstFrame() {
    Launcher::OnFirstFrame();
    left = _arrowFiringTime;
}

void ArrowsObstacle::OnFrame() {
    if (IsStagePaused()) return;
    if (_startingTime > 0 && (_startingTime -= FrameTime()) > 0) return;
    left -= FrameTime();
    constexpr float warningTime = 0.6f;
    if (left <= warningTime && signs.empty()) Warn();
    if (left > 0) return;
    left = _arrowFiringTime;
    Shoot();
}

void ArrowsObstacle::Warn() {
    for (const Ref<SceneObject>& mouth : Mouths()) {
        SceneObject* line = Create(sign, mouth->Position().Flat(), mouth->Rotation(), object);
        if (!line) return;
        auto wall = WallAhead(*mouth, FarAway, AllWalls);
        line->SetLocalScale({0.55f, 1, wall ? wall->distance : 20});
        signs.push_back(line);
    }
}

void ArrowsObstacle::Shoot() {
    for (const Ref<SceneObject>& line : signs)
        if (line) line->Destroy();
    signs.clear();
    for (Projectile* made : ShootFrom(Mouths(), _arrowPrefab, nullptr)) {
        auto* arrow = static_cast<class Arrow*>(made);
        arrow->Speed = _arrowSpeed;
        arrow->SetDamage(ShotDamage);
        arrow->OwnerGO = object;
        SceneObject* flash = ParticleManager::ShowAt("ArrowUprise", arrow->object->Position(), 1);
        if (flash) flash->SetRotation(arrow->object->Rotation());
    }
}

void Arrow::OnTriggerEnter(Collider* other) {
    for (SceneObject* at = other->object; at; at = at->Parent())
        if (OwnerGO == at) return;
    PatientShot::OnTriggerEnter(other);
}

void Arrow::Hit(PlayerBehavior& player) {
    player.OnTakeDamage(std::make_shared<RangedDamage>(Damage, Owner), Owner, true);
}

void Arrow::End() {
    ParticleManager::ShowAt("EnvironmentEffect", object->Position());
    PatientShot::End();
}

#include "game/enemies/desert/MagmaBall.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/EnemyBehavior.h"
#include "game/enemies/core/WarnBot.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(MagmaBall, Spinning, ShatteredBallPrefab, rotationSpeed)
DESCRIBE(MagmaBallProjectile, ParabolFireBullet)
DESCRIBE(MagmaBallCreation, Component, Shards, creationSphere, _projectilePrefab, beginRadius,
         gatheringTime, offsetImpulse, SaveStartPosition, SetBeginPosition, SetStartPosition,
         ReplaceWithRealMagmaBall)

void MagmaBall::OnFirstFrame() {
    auto axis = [] { return float(Chance().Range(-1, 2)); };
    Speed = Vector3{axis(), axis(), axis()} * rotationSpeed;
    Sound::PlayOn("TornadoRider_Fireball", object);
}

void MagmaBall::OnFrame() {
    if (_enabled) Spinning::OnFrame();
}

void MagmaBall::ShatterBall() {
    Create(ShatteredBallPrefab, object->Position().Flat());
}

void MagmaBallProjectile::ExplosionEffect() {
    if (auto* magma = object->GetInChildren<MagmaBall>()) magma->ShatterBall();
    ParabolFireBullet::ExplosionEffect();
}

void MagmaBallCreation::CheckContent(ContentReport& report) const {
    report.Check(gatheringTime > 0 && !Shards.empty(), "needs Shards and a gatheringTime above 0");
}

void MagmaBallCreation::SetProjectileData(Ref<EnemyBehavior> owner, Vector3 destination,
                                          float angle, SceneObject* target) {
    _characterBehavior = owner;
    _destination = destination;
    _angle = angle;
    _target = target;
}

void MagmaBallCreation::SaveStartPosition() {
    _StartPositions.clear();
    for (auto& shard : Shards) _StartPositions.push_back(shard->LocalPosition());
}

void MagmaBallCreation::SetBeginPosition() {
    beginPositions.clear();
    for (Vector3 position : _StartPositions)
        beginPositions.push_back(position + position.Normalized() * beginRadius);
    gathered = 0;
}

bool MagmaBallCreation::IsHeld() const {
    return IsStagePaused() || (_characterBehavior && _characterBehavior->IsHeld());
}

// If the thrower dies, the ball is never thrown.
void MagmaBallCreation::OnFrame() {
    if (!_characterBehavior || _characterBehavior->IsDead) return object->Destroy();
    object->Get<Animator>()->SetEnabled(!IsHeld());
    if (IsHeld() || gathered >= 1) return;
    gathered = std::min(gathered + FrameTime() / gatheringTime, 1.0f);
    for (size_t i = 0; i < Shards.size(); ++i)
        Shards[i]->SetLocalPosition(Lerp(beginPositions[i], _StartPositions[i], gathered));
}

void MagmaBallCreation::SetStartPosition() {
    gathered = 1;
    for (size_t i = 0; i < Shards.size(); ++i) Shards[i]->SetLocalPosition(_StartPositions[i]);
}

void MagmaBallCreation::ReplaceWithRealMagmaBall() {
    creationSphere->SetActive(false);
    for (auto& shard : Shards) shard->SetActive(false);
    ball = static_cast<MagmaBallProjectile*>(PrefabManager::InstantiateProjectile(
        _projectilePrefab, object->Position(), {}, _characterBehavior));
    if (!ball) return object->Destroy();
    ball->SetGroundFire(groundFire);
    ball->ManualFireFlag = true;
    WarnBot(*ball->object, "Ballder", _target.Get(), _destination);
    StartRoutine(Launch());
}

Routine MagmaBallCreation::Launch() {
    for (float timeLeft = offsetImpulse; timeLeft > 0; co_await NextFrame())
        if (!IsHeld()) timeLeft -= FrameTime();
    if (ball) {
        ball->SetTarget(_destination);
        ball->SetFiringAngle(_angle);
        ball->ManualFire();
        if (auto* magma = ball->object->GetInChildren<MagmaBall>()) magma->Enable();
    }
    ball = nullptr;
    object->Destroy();
}

void MagmaBallCreation::OnDestroy() {
    if (ball) ball->object->Destroy();
}

#include "game/enemies/core/SpareShots.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Input.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/rendering/Camera.h"
#include "engine/sound/Sound.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/PlayerBehavior.h"
#include "game/enemies/core/LightingSpawners.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(StretchingBullet, Component, MovementSpeed, StretchingSpeed, StretchScale)
DESCRIBE(HelicopterBullet, Component, Speeed)
DESCRIBE(EnemyBulletTwo, Component, Speed)
DESCRIBE(DropingBomb, Component, CanDealDamage)
DESCRIBE(RedCircle, Component)
DESCRIBE(WormParabolBullet, Component, Gravity, Height)
DESCRIBE(PoisonProjectile, Component, PoisonPuddle, sourcePos, target, HeightCurve, height, speed)
DESCRIBE(PoisonShot, Component)

static void FlyOn(SceneObject& object, Vector3 velocity) {
    object.SetPosition(object.Position() + velocity * FrameTime());
}

void StretchingBullet::OnFrame() {
    FlyOn(*object, object->Forward() * MovementSpeed);
    Vector3 scale = object->LocalScale();
    if (scale.x <= StretchScale)
        object->SetLocalScale({scale.x + StretchingSpeed, scale.y, scale.z});
}

void HelicopterBullet::OnFirstFrame() {
    object->DestroyAfter(2);
}

void HelicopterBullet::OnFrame() {
    FlyOn(*object, object->Forward() * Speeed);
}

void HelicopterBullet::OnTriggerEnter(Collider* other) {
    if (IsHero(*other) || other->object->tag == "Door") object->Destroy();
}

void EnemyBulletTwo::OnFirstFrame() {
    object->DestroyAfter(2);
    _direction = object->Right().Flat().Normalized();
}

void EnemyBulletTwo::OnFrame() {
    FlyOn(*object, -_direction * Speed);
}

void EnemyBulletTwo::OnTriggerEnter(Collider* other) {
    if (IsHero(*other)) Sound::Play("Player_recieveDamage");
    if (IsHero(*other) || other->object->tag == "Door") object->Destroy();
}

void DropingBomb::OnFrame() {
    constexpr float speed = 40;
    if (IsStagePaused()) return;
    object->SetLocalPosition(MoveTowards(object->LocalPosition(), {}, speed * FrameTime()));
    if (object->Position().y > 0) return;
    ParticleManager::ShowAt("MortarImpact", object->Position());
    Sound::Play("Zudir_explosion");
    if (auto* strike = object->GetInParents<LightingSpawners>()) {
        strike->Burst();
        strike->DestroyGameObject();
    }
}

void DropingBomb::OnTriggerEnter(Collider* other) {
    auto* strike = object->GetInParents<LightingSpawners>();
    PlayerBehavior* player = OwningPlayer(*other);
    if (CanDealDamage && strike && player)
        player->OnTakeDamage(std::make_shared<RangedDamage>(strike->GetDamage(), nullptr), nullptr,
                             false);
}

void RedCircle::OnCreate() {
    if (Instance) return;
    Instance = this;
    object->KeepAcrossScenes();
}

void RedCircle::OnFirstFrame() {
    if (!_enemyTransformPosition) object->SetActive(false);
}

void RedCircle::SetEnemyTransform(SceneObject* enemy) {
    _enemyTransformPosition = enemy;
    object->SetActive(true);
}

void RedCircle::OnFrame() {
    if (!_enemyTransformPosition) return object->SetActive(false);
    object->SetPosition(_enemyTransformPosition->Position().Flat() + Vector3{0, 0.5f, 0});
}

void WormParabolBullet::CheckContent(ContentReport& report) const {
    report.Check(Gravity < 0 && Height > 0, "Gravity must be below 0, Height above 0");
}

void WormParabolBullet::OnFirstFrame() {
    constexpr float maxLifetime = 5;  // seconds
    object->DestroyAfter(maxLifetime);
    flight.Launch(*object->Get<Body>(), _destination, Height, Gravity);
}

void WormParabolBullet::OnFrame() {
    flight.GoOn(*object->Get<Body>());
}

void PoisonProjectile::OnFirstFrame() {
    StartRoutine(Fly());
}

Routine PoisonProjectile::Fly() {
    float way = std::max(Distance(sourcePos, target), 0.001f);
    Vector3 end = target - Vector3{0, object->LocalScale().x / 2, 0};
    for (float progress = 0; progress < 1; progress += FrameTime() * speed / way) {
        object->SetPosition(Lerp(sourcePos, end, progress) +
                            Vector3{0, HeightCurve.At(progress) * height * way, 0});
        co_await NextFrame();
    }
    Create(PoisonPuddle, target.Flat());
    object->Destroy();
}

void PoisonShot::OnFrame() {
    const Touch* touch = Input::Pointer();
    const Camera* camera = Camera::Main();
    if (!touch || !touch->isNew || !camera) return;
    Vector3 from = camera->FromViewport({touch->position.x, touch->position.y, camera->nearClip});
    Vector3 to = camera->FromViewport({touch->position.x, touch->position.y, camera->farClip});
    auto hit = Physics::Raycast(from, to - from, FarAway, ~0u);
    Vector3 way = hit ? (hit->point - object->Position()).Flat() : Vector3{};
    if (way != Vector3{}) object->SetRotation(Quaternion::Look(way));
}

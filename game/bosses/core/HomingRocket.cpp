#include "game/bosses/core/HomingRocket.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Player.h"
#include "game/services/ParticleManager.h"
#include "game/stage/Roster.h"

DESCRIBE(HomingRocket, EnemyShot, Smoothness, RocketSpeed, TimeToFollow, TimeToDestroy)

void HomingRocket::SetTarget(Ref<SceneObject> target, Vector3 offset) {
    _target = target;
    _offset = offset;
}

void HomingRocket::OnFirstFrame() {
    EnemyShot::OnFirstFrame();
    _rocketDir = object->Forward();
}

void HomingRocket::Fly() {
    if (!Roster::Present) return;  // no stage: for display only
    bool isFightOver = Player::IsDown() || Roster::Present->EnemyDictionary.IsEmpty();
    Vector3 position = object->Position();
    _age += FrameTime();
    bool isDiving = _age >= TimeToDestroy;
    if (isFightOver || (isDiving && position.y < 0.1f)) return Explode();
    Vector3 targetDirection = _rocketDir;
    if (_age >= TimeToFollow) {
        if (!_target) return object->Destroy();
        Vector3 aim = _target->Position();
        if (!isDiving) aim += _offset + Vector3{0, 0.5f, 0};
        targetDirection = (aim - position).Normalized();
    }
    _rocketDir = Lerp(_rocketDir, targetDirection, Clamp01(Smoothness * FrameTime()));
    object->SetPosition(position + _rocketDir * (RocketSpeed * FrameTime()));
    object->SetRotation(Quaternion::Look(_rocketDir));
}

void HomingRocket::OnTriggerEnter(Collider* other) {
    EnemyShot::OnTriggerEnter(other);
    if (!IsAlive())
        ExplodeAt(OwningPlayer(*other) ? other->object->Position().y : object->Position().y);
}

void HomingRocket::ExplodeAt(float height) {
    Vector3 position = object->Position();
    ParticleManager::ShowAt("MortarImpact", {position.x, height + 0.1f, position.z});
    Sound::Play("Zudir_explosion");
    object->Destroy();
}

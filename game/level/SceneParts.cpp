#include "game/level/SceneParts.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/picture/Camera.h"
#include "engine/picture/ParticleEffect.h"
#include "engine/ways/Ways.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/stage/GameControl.h"

DESCRIBE(UnparentObject, Component)
DESCRIBE(DestroyChecker, Component)
DESCRIBE(DestroyScript, Component, DestroyObject)
DESCRIBE(InstantiateDropsOnWater, Component, rainDripsPrefab)
DESCRIBE(Ramp, Component)
DESCRIBE(ShatterSphere, Component, rigidBodies, explosionForce, moveForce, startDirection)
DESCRIBE(ObstacleDetect, Component)
DESCRIBE(Laser, Component, beamHighlight, ballHighlight, laserImpact, Deactivate)
DESCRIBE(Droper, Component, MovementSpeed, _RadiusLinesEffect)

void UnparentObject::OnFirstFrame() {
    object->SetParent(nullptr);
}

void DestroyChecker::OnDestroy() {
    LogInfo("Object destroyed!");
}

void DestroyScript::DestroyObject() {
    object->Destroy();
}

void InstantiateDropsOnWater::OnFirstFrame() {
    for (SceneObject* water : Scenes::FindAllByTag("Water"))
        if (ParticleEffect* drops = Create(rainDripsPrefab, water))
            drops->object->SetLocalPosition({});
}

void Ramp::OnFirstFrame() {
    _anim = object->Get<Animator>();
    _navMeshObstacle = object->Get<WayObstacle>();
}

void Ramp::OnFrame() {
    bool isCleared = GameControl::Instance && GameControl::Instance->EndStageFlag;
    if (!isCleared || !_navMeshObstacle || !_navMeshObstacle->IsEnabled()) return;
    _navMeshObstacle->SetEnabled(false);
    if (_anim) _anim->SetBool("CanGo", true);
}

void ShatterSphere::OnFirstFrame() {
    float reach = object->LocalScale().x;
    for (auto& piece : rigidBodies) {
        if (!piece) continue;
        Vector3 away = piece->object->Position() - object->Position();
        float nearness = Clamp01(1 - away.Length() / reach);
        piece->AddForce(away.Normalized() * (explosionForce * nearness));
        piece->AddImpulse(startDirection * moveForce);
    }
}

static void TellHero(bool isInWall) {
    if (Player::Instance) Player::Instance->Stats()->IsInWall = isInWall;
}

void ObstacleDetect::OnTriggerEnter(Collider* other) {
    if (other->object->tag == "Walls") TellHero(true);
}
void ObstacleDetect::OnTriggerExit(Collider*) {
    TellHero(false);
}
void ObstacleDetect::OnDisable() {
    TellHero(false);
}

void Laser::OnEnable() {
    if (laserImpact) laserImpact->SetActive(true);
}
void Laser::OnDisable() {
    if (laserImpact) laserImpact->SetActive(false);
}

void Laser::Deactivate() {
    object->SetActive(false);
}

void Laser::OnFirstFrame() {
    if (Camera* camera = Camera::Main()) cameraTransform = camera->object;
}

void Laser::OnLateFrame() {
    if (!cameraTransform) return;
    Vector3 up = object->Up();
    if (beamHighlight) {
        Vector3 towards = cameraTransform->Position() - beamHighlight->Position();
        beamHighlight->SetRotation(Quaternion::Look(ProjectOnPlane(towards, up), up));
    }
    if (ballHighlight) ballHighlight->SetRotation(Quaternion::Look(-cameraTransform->Forward()));
}

void Droper::OnFirstFrame() {
    object->DestroyAfter(7);
}

void Droper::SetDestination(Vector3 destination) {
    _dest = destination;
    StopAllRoutines();
    StartRoutine(Glide());
}

Routine Droper::Glide() {
    Vector3 start = object->Position();
    float way = std::max(Distance(start, _dest), 1e-3f);
    for (float part = 0; part <= 1; part += FrameTime() * MovementSpeed / way) {
        object->SetPosition(Lerp(start, _dest, part));
        co_await NextFrame();
    }
    object->SetPosition(_dest);
    if (_RadiusLinesEffect) _RadiusLinesEffect->Play();
}

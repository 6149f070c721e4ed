#include "game/level/SpareParts.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/rendering/Camera.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/level/Turning.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/stage/CinematicCameraControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/Portals.h"
#include "game/stage/StagePause.h"

DESCRIBE(UnparentObject, Component)
DESCRIBE(DestroyChecker, Component)
DESCRIBE(DestroyScript, Component, DestroyObject)
DESCRIBE(Ramp, Component)
DESCRIBE(ObstacleDetect, Component)
DESCRIBE(Laser, Component, beamHighlight, ballHighlight, laserImpact, Deactivate)
DESCRIBE(Droper, Component, MovementSpeed, _RadiusLinesEffect)
DESCRIBE(FollowOwner, Component, _owner, _material)
DESCRIBE(FaceCamera, Component)
DESCRIBE(RotateObjectAnyAxis, Component, x, y, z, speed)
DESCRIBE(RotateFlare, Component, Speed)
DESCRIBE(Shake, Component, Intencity, Speed)
DESCRIBE(RainDripMaterial, Component, _particleSystem, _mat)
DESCRIBE(OpenLevelGate, Component)
DESCRIBE(PortalWanishing, Component)
DESCRIBE(DynamicDifficultySet, Component, _value)
DESCRIBE(BadPortal, Component)
DESCRIBE(SceneObjects, void, Tag, Prefab)
DESCRIBE(EnvironmentGroup, void, Name, ObjectConfigurationGroup)
DESCRIBE(LevelMaker, Component, _environmentGroups)
DESCRIBE(LevelObject, Component, CustomTag)
DESCRIBE(FixFloor, Component, GO1, GO2)

void UnparentObject::OnFirstFrame() {
    object->SetParent(nullptr);
}

void DestroyChecker::OnDestroy() {
    LogInfo("Object destroyed!");
}

void DestroyScript::DestroyObject() {
    object->Destroy();
}

void Ramp::OnFirstFrame() {
    _anim = object->Get<Animator>();
    _navMeshObstacle = object->Get<NavObstacle>();
}

void Ramp::OnFrame() {
    bool isCleared = GameControl::Instance && GameControl::Instance->EndStageFlag;
    if (!isCleared || !_navMeshObstacle || !_navMeshObstacle->IsEnabled()) return;
    _navMeshObstacle->SetEnabled(false);
    if (_anim) _anim->SetBool("CanGo", true);
}

static void SetHeroInWall(bool isInWall) {
    if (Player::Instance) Player::Instance->Stats()->IsInWall = isInWall;
}

void ObstacleDetect::OnTriggerEnter(Collider* other) {
    if (other->object->tag == "Walls") SetHeroInWall(true);
}

void ObstacleDetect::OnTriggerExit(Collider*) {
    SetHeroInWall(false);
}

void ObstacleDetect::OnDisable() {
    SetHeroInWall(false);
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
    float distance = std::max(Distance(start, _dest), 1e-3f);
    for (float progress = 0; progress <= 1; progress += FrameTime() * MovementSpeed / distance) {
        object->SetPosition(Lerp(start, _dest, progress));
        co_await NextFrame();
    }
    object->SetPosition(_dest);
    if (_RadiusLinesEffect) _RadiusLinesEffect->Play();
}

void FollowOwner::OnFirstFrame() {
    if (_material) _material->sortingOrder = -60;
}

void FollowOwner::OnLateFrame() {
    if (_owner) object->SetPosition(_owner->Position());
}

void FaceCamera::OnCreate() {
    cam = Camera::Main();
}

void FaceCamera::OnLateFrame() {
    if (!cam) cam = Camera::Main();
    if (cam)
        object->SetRotation(
            Quaternion::Look((object->Position() - cam->object->Position()).Flat()));
}

void RotateObjectAnyAxis::OnFrame() {
    TurnBy(*object, Vector3{x, y, z} * (FrameTime() * speed));
}

void RotateFlare::OnFrame() {
    TurnBy(*object, {0, 0, Speed * FrameTime()});
}

void Shake::OnEnable() {
    StopAllRoutines();
    StartRoutine(Swing());
}

Routine Shake::Swing() {
    for (float side = Chance().Chance(0.5f) ? 1 : -1;; side = -side) {
        Quaternion from = object->LocalRotation();
        Quaternion to = from * Quaternion::Euler(0, 0, Intencity * side);
        for (float progress = 0; progress < 1; progress += FrameTime() * Speed) {
            object->SetLocalRotation(Slerp(from, to, progress));
            co_await NextFrame();
        }
        object->SetLocalRotation(to);
    }
}

void RainDripMaterial::OnFrame() {
    if (_particleSystem) _particleSystem->material.color = _mat;
}

void OpenLevelGate::OnFrame() {
    if (IsStagePaused() || !Player::IsUp() || !GameControl::Instance->EndStageFlag) return;
    NavObstacle* obstacle = object->Get<NavObstacle>();
    if (obstacle && !ExperienceLevelController::IsLevelUpPending()) obstacle->SetEnabled(false);
}

void PortalWanishing::OnTriggerEnter(Collider* other) {
    if (other->object->tag == "Player" && Player::Instance)
        Player::Instance->PlayerWanishing(true, object->Position());
}

void DynamicDifficultySet::OnFrame() {
    if (_isRequestSent || !CinematicCameraControl::IsCinematicFinished || !GameControl::Instance)
        return;
    if (!GameControl::Instance->EnemyDictionary.IsEmpty()) return;
    _isRequestSent = true;
    if (!IsSignedIn()) return;
    for (auto& played : GamesparksData::PlayerData.PlaythroughData)
        if (played.ChapterIndex == GameSettings::ChapterToPlayID) return;
    GamesparksManager::Instance.LogEventRequest(
        GamesparksShortCodes::S_SET_DYNAMIC_DIFFICULTY, "VALUE", _value,
        [](const BackendReply& reply) {
            if (reply.HasErrors)
                return LogInfo("Set dynamic difficulty response: ", reply.Errors.Write());
            GamesparksData::PlayerData.DynamicDifficulty = int(reply.ScriptData["RESPONSE"].Int());
        });
}

void BadPortal::OnTriggerEnter(Collider* other) {
    if (other->object->tag == "Player" && !GameControl::Instance->IsPaused())
        StartRoutine(Swallow());
}

Routine BadPortal::Swallow() {
    Sound::Play("Portal_In");
    GameControl::Instance->GamePause = GamePause::YES;
    co_await Seconds(0.5f);
    GoodPotral::Open(false, BonusLevelType::Epic);
}

void LevelMaker::OnCreate() {
    if (!Instance) Instance = this;
    object->KeepAcrossScenes();
}

void LevelMaker::OnFirstFrame() {
    for (const EnvironmentGroup& group : _environmentGroups)
        _objectsToInstantiate[group.Name] = group.ObjectConfigurationGroup;
}

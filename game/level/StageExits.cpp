#include "game/level/StageExits.h"

#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Label.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/level/RewardCrates.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/stage/BonusRooms.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/GameControl.h"
#include "game/stage/ModificatorManager.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"
#include "game/stage/TutorialRun.h"

DESCRIBE(StageExit, Component, effect, effectDelay, sound)
DESCRIBE(DoorRotation, StageExit, OffsetDor, SmoothRotation)
DESCRIBE(DoorMove, StageExit, DoorSpeed, OpenDoorPosition)
DESCRIBE(OpenSnowGate, StageExit)
DESCRIBE(SpaceGate, StageExit)
DESCRIBE(Bridge, StageExit, OffsetBridge, SmoothRotation, UpDownBridgeSpeed, _bridgeNavMeshobstacle,
         _puffEffect, _spownPuffEffect)
DESCRIBE(BridgeUnderground, Component, BridgeNavMeshobstacle, MoveSpeed)
DESCRIBE(DrawBridge, Component, chains, closePoint)
DESCRIBE(LevelGateText, Component, Text)

static bool IsStageCleared() {
    return GameControl::Instance->EndStageFlag && !ExperienceLevelController::IsLevelUpPending();
}

// A crate that never appeared doesn't hold up the exit.
static bool IsCrateLeft() {
    return GameSettings::CrateOnFinalLevel && Scenes::FindFirst<ModificatorCrateEnemy>();
}

// Some modes have no next level.
static bool HasNextLevel() {
    return Scenes::FindByTag("NextLevel") != nullptr;
}

static void ExpectCrate() {
    const GamesparksData::LevelData* record = SceneControl::CurrentLevel();
    GameSettings::CrateOnFinalLevel =
        record && record->IsFinalLevel && ModificatorManager::HasModificator(Modificators::Crate);
}

// Clears EndStageFlag only once per level, so that a repeated call can't undo the end of the level.
void StageExit::Initialize() {
    OnFirstFrame();
    bool isNewLevel = level != SceneControl::CurrentScene;
    level = SceneControl::CurrentScene;
    if (isNewLevel && GameControl::Instance && !GameControl::Instance->EnemyDictionary.IsEmpty())
        GameControl::Instance->EndStageFlag = false;
    if (GetRules().waitsForCrate) ExpectCrate();
}

void StageExit::OnFirstFrame() {
    obstacle = object->Get<NavObstacle>();
    isOpening = false;
    Close();
}

void StageExit::OnFrame() {
    GameControl* stage = GameControl::Instance.Get();
    Rules rules = GetRules();
    if (!stage || (rules.waitsForCinematic && CinematicScene::Instance)) return;
    if (!stage->IsPaused() && !isOpening && Player::IsUp()) {
        TutorialRun* tutorial = TutorialRun::Present.Get();
        bool isKeptClosed =
            BadBonusLevelControl::Instance ||  // can only be left through its portal
            (tutorial && (!rules.opensInTutorial || tutorial->PauseGateAtBeginning));
        bool isCleared = IsStageCleared() && !(rules.waitsForCrate && IsCrateLeft());
        if (!isCleared)
            Close();
        else if (!isKeptClosed && CanOpen() && HasNextLevel()) {
            isOpening = true;
            Open();
        }
    }
    if (rules.closesForNewEnemies && !stage->EnemyDictionary.IsEmpty()) Close();
}

Routine StageExit::EnableEffect() {
    co_await Seconds(effectDelay);
    if (effect) effect->SetActive(true);
}

void StageExit::HideEffect() {
    if (effect && effect->IsActiveSelf()) effect->SetActive(false);
}

void StageExit::MoveParts(bool isOpen) {
    if (Animator* animator = object->Get<Animator>()) animator->SetBool("OpenSpaceGate", isOpen);
}

static void SetBlocking(const Ref<NavObstacle>& obstacle, bool isBlocking) {
    if (obstacle && obstacle->IsEnabled() != isBlocking) obstacle->SetEnabled(isBlocking);
}

void DoorRotation::Close() {
    object->SetRotation({});
    SetBlocking(obstacle, true);
    HideEffect();
}

Routine DoorRotation::OpenDoor() {
    if (SceneControl::CurrentScene == 1) co_await Seconds(0.4f);
    co_await Seconds(0.1f);
    Sound::Play(sound);
    if (Scenes::ActiveName() == "TutorialLevel_01") co_await Seconds(1);
    if (effect && !effect->IsActiveSelf()) StartRoutine(EnableEffect());
    for (;; co_await NextFrame()) {
        object->SetRotation(Slerp(object->Rotation(), Quaternion::Euler(0, OffsetDor, 0),
                                  SmoothRotation * FrameTime()));
        SetBlocking(obstacle, false);
    }
}

void DoorMove::OnFirstFrame() {
    _closePostition = object->Position();
    _startX = _closePostition.x;
    StageExit::OnFirstFrame();
}

void DoorMove::Initialize() {
    ExpectCrate();
    if (!HasStarted()) return;  // OnFirstFrame does the rest
    _closePostition = {_startX, 0, object->Position().z};
    StageExit::OnFirstFrame();
}

void DoorMove::Close() {
    object->SetPosition(_closePostition);
    SetBlocking(obstacle, true);
    HideEffect();
}

Routine DoorMove::OpenDoor() {
    Sound::Play(sound);
    if (effect && !effect->IsActiveSelf()) StartRoutine(EnableEffect());
    if (Scenes::ActiveName() == "TutorialLevel_01") co_await Seconds(0.5f);
    SetBlocking(obstacle, false);  // first: a moving obstacle would force new paths each frame
    while (std::abs(object->Position().x - OpenDoorPosition) > 0.01f) {
        Vector3 position = object->Position();
        object->SetPosition(
            Lerp(position, {OpenDoorPosition, position.y, position.z}, DoorSpeed * FrameTime()));
        co_await NextFrame();
    }
}

void OpenSnowGate::Close() {
    if (!effect) return;
    HideEffect();
    SetBlocking(obstacle, true);
    MoveParts(false);
}

Routine OpenSnowGate::OpenDoor() {
    co_await Seconds(0.5f);
    Sound::Play(sound);
    SetBlocking(obstacle, false);
    MoveParts(true);
    if (effect && !effect->IsActiveSelf()) StartRoutine(EnableEffect());
}

void SpaceGate::SetOpen(bool isOpen) {
    SetBlocking(obstacle, !isOpen);
    if (effect && effect->IsActiveSelf() != isOpen) effect->SetActive(isOpen);
    MoveParts(isOpen);
}

void Bridge::Initialize() {
    StageExit::Initialize();
    object->SetRotation(Quaternion::Euler(90, 0, 0));
    SetBlocked(true);
}

void Bridge::OnFirstFrame() {
    StageExit::OnFirstFrame();
    if (TutorialRun::Present) TutorialRun::Present->IsThereBossGate = true;
}

void Bridge::SetBlocked(bool isBlocked) {
    if (_bridgeNavMeshobstacle) _bridgeNavMeshobstacle->SetActive(isBlocked);
    if (Collider* volume = object->Get<Collider>()) volume->SetEnabled(isBlocked);
}

bool Bridge::CanOpen() const {
    return GameControl::Instance->IsStageFinished();
}

Routine Bridge::WaitForRotate() {
    Sound::Play("BridgeDown");
    co_await Seconds(0.5f);
    SetBlocked(false);
    if (TutorialRun::Present) TutorialRun::Present->IsThereBossGate = false;
    Quaternion lowered = Quaternion::Euler(OffsetBridge, 0, 0);
    Quaternion raised = Quaternion::Euler(OffsetBridge + 10, 0, 0);
    struct Turn {
        Quaternion goal;
        float speed;
    };
    bool hasPuffed = false;
    for (Turn turn : {Turn{lowered, SmoothRotation}, Turn{raised, UpDownBridgeSpeed},
                      Turn{lowered, UpDownBridgeSpeed}}) {
        while (Angle(object->Rotation(), turn.goal) > 0.01f) {
            object->SetRotation(
                RotateTowards(object->Rotation(), turn.goal, turn.speed * FrameTime()));
            co_await NextFrame();
        }
        if (!std::exchange(hasPuffed, true) && _puffEffect && _spownPuffEffect)
            Create(_puffEffect, _spownPuffEffect->Position(), Quaternion::Euler(90, 0, 0));
    }
}

void BridgeUnderground::SetBlocked(bool isBlocked) {
    if (BridgeNavMeshobstacle) BridgeNavMeshobstacle->SetActive(isBlocked);
    if (Collider* volume = object->Get<Collider>()) volume->SetEnabled(isBlocked);
}

void BridgeUnderground::Initialize() {
    Vector3 position = object->Position();
    object->SetPosition({position.x, 0, position.z});
    SetBlocked(true);
}

void BridgeUnderground::OnFrame() {
    if (!GameControl::Instance || !GameControl::Instance->IsStageFinished()) return;
    Vector3 position = object->Position();
    object->SetPosition(Lerp(position, {position.x, 0.5f, position.z}, MoveSpeed * FrameTime()));
    if (object->Position().y >= 0.4f) SetBlocked(false);
}

void DrawBridge::OnFrame() {
    if (!chains || !closePoint) return;
    Vector3 toClosePoint = closePoint->Position() - chains->Position();
    chains->SetRotation(Quaternion::Look(toClosePoint));
    chains->SetLocalScale({1, 1, toClosePoint.Length()});
}

void LevelGateText::Initialize() {
    int room = SceneControl::CurrentScene - 1;
    if (TutorialRun* tutorial = TutorialRun::Present.Get()) {
        room = tutorial->IsInLastRoom() ? 16 : tutorial->ActiveScene;
    }
    Text->SetText(room > 0 ? std::to_string(room) : "");
}

void LevelGateText::OnFirstFrame() {
    TutorialRun* tutorial = TutorialRun::Present.Get();
    if (!tutorial) return;
    int room = tutorial->IsInLastRoom() ? 16 : tutorial->ActiveScene - 1;
    Text->SetText(room > 0 ? std::to_string(room) : "");
}

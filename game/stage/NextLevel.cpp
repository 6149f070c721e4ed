#include "game/stage/NextLevel.h"

#include "engine/physics/Collider.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerFlash.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/ScreenControl.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/stage/CameraFollow.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"

DESCRIBE(NextLevel, Component, volume)

void NextLevel::OnEnable() {
    Scenes::loaded.Add(this, &NextLevel::OnSceneLoaded);
}
void NextLevel::OnDisable() {
    Scenes::loaded.Remove(this, &NextLevel::OnSceneLoaded);
}

void NextLevel::OnSceneLoaded(const std::string&) {
    volume->SetEnabled(false);
    isUsed = false;
    if (SceneControl::Instance) SceneControl::Instance->AlreadyStarted = false;
    if (Player::Instance) Player::Instance->SetWaitTime();
}

void NextLevel::OnFrame() {
    if (isUsed || volume->IsEnabled() || ExperienceLevelController::IsLevelUpPending()) return;
    if (GameControl::Instance && GameControl::Instance->EndStageFlag) volume->SetEnabled(true);
}

void NextLevel::OnTriggerEnter(Collider* other) {
    GameControl* stage = GameControl::Instance.Get();
    const std::string& tag = other->object->tag;
    if (isUsed || !stage || !stage->EndStageFlag || (tag != "Player" && tag != "PlayerCoopFake"))
        return;
    isUsed = true;
    volume->SetEnabled(false);
    PlayerFlash::Enabled = false;
    AnalyticsManager::LogEvent("battle_room_win");
    stage->StartBattleTimer = false;
    if (CameraFollow* camera = Scenes::FindFirst<CameraFollow>()) camera->SetEnabled(false);
    stage->lastLoadedSceneIndex = float(SceneControl::CurrentScene + 1);
    SceneControl::Instance->StartFadeInAnim();
}

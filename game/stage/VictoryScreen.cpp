#include "game/stage/VictoryScreen.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Label.h"
#include "engine/rendering/Camera.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/CharacterBehavior.h"
#include "game/services/LocalizationController.h"
#include "game/services/ScreenControl.h"
#include "game/stage/CanvasController.h"
#include "game/stage/ModificatorManager.h"
#include "game/stage/NewSkillsPanel.h"
#include "game/stage/SceneControl.h"

DESCRIBE(VictoryScreen, EndScreen, MissionCompleteText, OnDoubleChapterRewardButtonClick,
         AnimationEvent_PortalSound, AnimationEvent_BoomSound, AnimationEvent_VictorySound)

void VictoryScreen::OnCreate() {
    if (!Instance) Instance = this;
}

// A hero who fell in the exit may still slide through it while his defeat fades out.
void VictoryScreen::Open() {
    if (ScreenControl::DefeatOrVictory) return;
    if (!Instance) {  // rooms started by developers have no victory screen
        ScreenControl::DefeatOrVictory = true;
        return SceneControl::Instance->StartFadeInAnim();
    }
    if (CanvasController::Instance && CanvasController::Instance->VictoryScreenCamera)
        CanvasController::Instance->VictoryScreenCamera->object->SetActive(true);
    ScreenControl::Instance->ShowScreen("VictoryScreen");
    Instance->InitializeScreen();
}

bool VictoryScreen::IsOpen() {
    return Instance && Instance->IsInitialized;
}

// The heroes come home when the last chapter is beaten for the first time.
static bool EndsStory() {
    const auto& chapters = GamesparksData::ChapterDataGS;
    if (GameSettings::SkipCalculatingProgress || chapters.empty()) return false;
    const auto& [last, chapter] = *chapters.rbegin();
    return GameSettings::ChapterToPlayID == last &&
           GamesparksData::UserData::GetTopStage(last) < int(chapter.Levels.size()) - 1;
}

void VictoryScreen::InitializeScreen() {
    if (IsInitialized) return;  // the partner may report the victory, too
    EndScreenInstance = this;
    bool endsStory = EndsStory();
    EndScreen::InitializeScreen();
    if (endsStory)
        MissionCompleteText->SetText(LocalizationController::GetSingleText("Victory_Home"));
    GameSettings::SegmentInformation = SegmentInformation::Won;
    CountPlayedRun();
    if (ModificatorManager::Instance)
        ModificatorManager::Instance->ActivateModificators(ModificatorType::EndGame, {});
    ScreenControl::Instance->DisableCanvasCamera();
}

std::string VictoryScreen::GetJsonChapterProgress() const {
    int last = std::min(SceneControl::CurrentScene, SceneControl::LevelCount() - 1);
    return Json{{"ChapterIndex", GameSettings::ChapterToPlayID}, {"Level", last}}.Write();
}

int VictoryScreen::GetEloRating() const {
    return IsSignedIn() ? GamesparksData::GameSettingsGS.EloRatingIncrease : 0;
}

void VictoryScreen::CanClose() {
    if (!NewSkillsPanel::Unlocked()) return EndScreen::CanClose();
    NewSkillsPanel::Instance->StartTimerBeforeScreenOpen();
    NewSkillsPanel::Instance->InitializeUnlockedSkills();
}

// A tap before the new skills appear shows them at once; the next one closes the screen.
void VictoryScreen::TapToClose() {
    if (canTap) return EndScreen::TapToClose();
    NewSkillsPanel* skills = NewSkillsPanel::Instance.Get();
    if (!skills || !skills->IsCountdownRunning()) return;
    animator->SetEnabled(false);
    skills->StopCountdownTimer();
    skills->HideLootScreen();
}

void VictoryScreen::AnimationEvent_PortalSound() {
    Sound::Play("Victory_Screen_Portal");
}
void VictoryScreen::AnimationEvent_BoomSound() {
    Sound::Play("Victory_Screen_Boom");
}
void VictoryScreen::AnimationEvent_VictorySound() {
    Sound::Play("VictoryScreen");
}

#include "game/onboarding/TutorialInfoScreen.h"

#include "engine/Clock.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/services/LocalizationController.h"
#include "game/stage/StagePause.h"

DESCRIBE(TutorialInfoScreen, Component, _skillDescription, _anim)
DESCRIBE(ArrivalTalk, Component, text)

void TutorialInfoScreen::OnEnable() {
    Scenes::loaded.Add(this, &TutorialInfoScreen::OnSceneLoaded);
}
void TutorialInfoScreen::OnDisable() {
    Scenes::loaded.Remove(this, &TutorialInfoScreen::OnSceneLoaded);
}

// If the player moves on quickly, the text must not cover the next fight.
void TutorialInfoScreen::OnSceneLoaded(const std::string&) {
    StopAllRoutines();
    _anim->SetTrigger("Reset");
}

void TutorialInfoScreen::ShowTutorialText(const std::string& text) {
    StopAllRoutines();
    _skillDescription->SetText(text);
    _anim->speed = 0.8f;
    _anim->ResetTrigger("Reset");
    _anim->SetTrigger("Open");
}

void TutorialInfoScreen::WaitHorShowingText(const std::string& text) {
    StartRoutine(ShowOnceRunning(text));
}

// Waits a little longer, because the stage also runs for a moment between two skill choices.
Routine TutorialInfoScreen::ShowOnceRunning(std::string text) {
    for (float running = 0; running < 0.2f;) {
        co_await NextFrame();
        running = IsStagePaused() ? 0 : running + FrameTime();
    }
    ShowTutorialText(text);
}

// Waits until the weather has hidden the other chapters' talks and the skill choice has opened.
Routine ArrivalTalk::Say() {
    co_await Seconds(0.2f);
    bool isChapter = !GameSettings::SkipCalculatingProgress;
    bool isNew = GamesparksData::UserData::GetTopStage(GameSettings::ChapterToPlayID) == 0;
    if (!isChapter || !isNew || !TutorialInfoScreen::Instance) co_return;
    std::string dialogue = LocalizationController::GetSingleText(text);
    dialogue.insert(dialogue.find('\n') + 1, "<color=#FFD96A>");  // the second speaker's reply
    TutorialInfoScreen::Instance->WaitHorShowingText(dialogue + "</color>");
}

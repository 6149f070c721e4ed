// Takes the player to where each kind of quest is done, unless they haven't unlocked it yet.
#include "engine/Scenes.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/menu/ButtonControl.h"
#include "game/menu/NavigationControl.h"
#include "game/progression/quests/Quests.h"
#include "game/services/MenuTutorialEventController.h"
#include "game/services/PopupManager.h"

static bool HasPlayed(int runs) {
    return IsSignedIn() && GamesparksData::UserData::GetTotalPlaycount() >= runs;
}

// Does the same as pressing that button on the home page.
static void Press(void (ButtonControl::*button)()) {
    (Scenes::FindFirst<ButtonControl>()->*button)();
}

void Quest::GoToButtonClick() {
    PopupManager::Instance->HideAllPopups();
}

void PageQuest::GoToButtonClick() {
    Quest::GoToButtonClick();
    NavigationControl::Instance->OnNavigationButtonClicked(page);
}

void PlayEventStagesQuest::GoToButtonClick() {
    HasPlayed(21) ? PageQuest::GoToButtonClick() : Quest::GoToButtonClick();
}
void PlayChallengeStagesQuest::GoToButtonClick() {
    Quest::GoToButtonClick();
    if (HasPlayed(15)) Press(&ButtonControl::OnChallengesButtonClick);
}
void CollectDailyGiftQuest::GoToButtonClick() {
    Quest::GoToButtonClick();
    if (HasPlayed(7)) Press(&ButtonControl::OnDailyLoginButtonClick);
}
void DailyShopQuest::GoToButtonClick() {
    Quest::GoToButtonClick();
    if (MenuTutorialEventController::GetTutorialStatus("TopSpinnerChalengeButtons") > 0)
        Press(&ButtonControl::OnDailyShopPopupButtonClick);
}
void LuckySpinQuest::GoToButtonClick() {  // the wheel opens on top of the quests
    if (HasPlayed(12)) Press(&ButtonControl::OnSpinningWheelButtonClick);
}

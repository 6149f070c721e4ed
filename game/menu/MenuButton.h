// Buttons for pausing, for returning to the fight and for leaving to the menu, and some more for
// developers.
#pragma once

#include "engine/Component.h"

class CanvasGroup;
class DropDown;

class MenuButton : public Component {
public:
    void OnPauseClick();
    void OnBackToGameClick();
    void OnHomeButtomClick();  // asks for confirmation
    void OnCancelHomeScreenButtonClick();
    void OnButtonClick();  // leaves the run, and loses what it has brought

    void OnKillButtonClick();
    void OnInvincibleClick();
    void OnLoadLevelButtonClik();
    void OnGoodBonusLevelClick();
    void OnBadBonusLevelClick();

protected:
    void OnFirstFrame() override;

private:
    void UpdateExitButtons();
    void DropdownList();
    void DropdownValueToSceneIndex();

    Ref<DropDown> LoadSelectLevelDropdown;
    Ref<CanvasGroup> _homeButton, _pauseScreenElements;
    Ref<SceneObject> _skipTutorialButton;
    Ref<SceneObject> developerButtons;
};

// The buttons around the pause: into it, back to the fight, home to the menu. The game's makers
// have some more.
#pragma once

#include "engine/Component.h"

class CanvasGroup;
class DropDown;

class MenuButton : public Component {
public:
    void OnPauseClick();
    void OnBackToGameClick();
    void OnHomeButtomClick();  // asks first
    void OnCancelHomeScreenButtonClick();
    void OnButtonClick();  // leaves the run, and what it has brought

    void OnKillButtonClick();
    void OnInvincibleClick();
    void OnLoadLevelButtonClik();
    void OnGoodBonusLevelClick();
    void OnBadBonusLevelClick();

protected:
    void OnFirstFrame() override;

private:
    void ShowWaysOut();
    void DropdownList();
    void DropdownValueToSceneIndex();

    Ref<DropDown> LoadSelectLevelDropdown;
    Ref<CanvasGroup> _homeButton, _pauseScreenElements;
    Ref<SceneObject> _skipTutorialButton;
    Ref<SceneObject> developerButtons;
};

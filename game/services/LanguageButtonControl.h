// The popup in which the player chooses a language.
#pragma once

#include <map>

#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

class Image;

class LanguageButton : public Component {
public:
    Ref<Image> ButtonImage;
    SpriteName SelectedSprite, NormalSprite;
    LanguageCodes LanguageCode = LanguageCodes::EN;

    void Choose();  // called by its button
    void SelectButton();
    void DeselectButton();
};

class LanguageButtonControl : public Component {
public:
    void OnButtonClick(LanguageButton* clickedButton);
    void OnApplyButtonClick();

protected:
    void OnFirstFrame() override;

private:
    std::map<LanguageCodes, Ref<LanguageButton>> _languageButtons;
    Ref<LanguageButton> _currentlySelectedButton;
};

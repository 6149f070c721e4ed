// Changes the player's name and its colour. A colour is saved at once, a name when it is applied.
#pragma once

#include <map>
#include <string>

#include "engine/Component.h"
#include "engine/Math.h"

struct BackendReply;
class Button;
class Image;
class Label;
class TextField;
class TutorialResources;

class ColorButton : public Component {
public:
    void OnButtonClick();
    void SelectButton();
    void DeselectButton();
    int ColorID() const { return _colorID; }
    Color ButtonColor() const;

protected:
    void OnFirstFrame() override;

private:
    Ref<Image> _buttonImage;
    Ref<SceneObject> _clickedImage;  // frame around the selected colour
    int _colorID = 0;                // as saved in profiles
};

class ChangeNamePopup : public Component {
public:
    static inline Ref<ChangeNamePopup> Instance;

    void Initialize();  // each time it opens
    void OnApplyButtonClick();
    void OnColorButtonClick();
    void ChangeCurrentlyActiveButton(ColorButton* button);
    void ClosePopup();
    static Color GetActiveNameColor();

    // The first run has no profile yet, so the choice is stored on this device until the backend
    // has taken it.
    static inline std::string SelectedNameTutorial;
    static inline int SelectedColorTutorial = 0;
    void StartTyping();
    void OnApplyButtonClickTutorial();
    static void RestoreTutorialName();
    static void CheckNameAvailabiltyTutorial();  // sends it once the player is signed in

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void ChangeNameResponse(const BackendReply& reply);
    void ChangeColorResponse(const BackendReply& reply);
    void SetWaiting(bool isWaiting);
    void ShowName();
    void ShowError(const std::string& text);
    void ShowConnectionLost();
    ColorButton* FindColorButton(int colorID) const;  // the first button for an unknown colour

    std::map<int, Ref<ColorButton>> _allButtons;
    Ref<ColorButton> CurrentlyActiveButton;
    Ref<Label> _titleText, _nameText, _errorText;
    Ref<TextField> _inputField;
    Ref<Button> applyButton;
    int colorRequests = 0;  // without a reply so far
};

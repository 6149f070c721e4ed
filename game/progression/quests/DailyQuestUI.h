// A quest in the popup: its progress, and a go-to button, a claim button or a checkmark.
#pragma once

#include "engine/Component.h"

class Image;
class Label;
class Quest;

class DailyQuestUI : public Component {
public:
    Ref<class Quest> Quest;

    void InitializeUI(class Quest& quest);
    void OnGoToButtonClick();
    void OnClaimButtonClick();
    void PrintData() const;

private:
    Ref<Image> _fill;
    Ref<Label> _sliderText, _descriptionText, _xpText;
    Ref<SceneObject> _goToButton, _claimButton, _checkmark;
};

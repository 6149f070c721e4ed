// No scene of the game uses this: what an offered skill does, for whoever asks on the older
// LevelUp.
#pragma once

#include <string>

#include "engine/Component.h"

class CanvasGroup;
class Label;

class SkillInfoPanel : public Component {
public:
    void Show(const std::string& text);
    void Close();

private:
    Routine FadeIn();

    Ref<CanvasGroup> _canvasGroup;
    Ref<Label> _infoText;
    float AnimSpeed = 4;  // a second; 1 is whole
};

class SkillInfoButton : public Component {
public:
    void OnClick();

protected:
    void OnFirstFrame() override;

private:
    int value = 0;  // which of the offers
};

// No scene of the game uses this: explains an offered skill when the player asks for it on the
// older LevelUp.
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
    float AnimSpeed = 4;  // 1: fades in within a second
};

class SkillInfoButton : public Component {
public:
    void OnClick();

protected:
    void OnFirstFrame() override;

private:
    int value = 0;  // index of the offer
};

// A system dialog. It appears above any scene, and stays open when the scene changes.
#pragma once

#include <functional>

#include "engine/Component.h"
#include "engine/Template.h"
#include "engine/Value.h"

class Button;
class CanvasGroup;
class Label;

class DeviceDialog : public Component {
public:
    struct Choice {
        std::string caption, answer;
    };
    struct Question {
        std::string title, message;
        std::vector<Choice> choices;  // the main one first, at most three
        std::function<void(const std::string& answer)> answered;  // called in the next frame
    };
    static DeviceDialog* Open(const char* templateName, Question question);

    void Answer(const std::string& answer);
    void AutoAnswer(std::string answer, float seconds);

protected:
    void OnFrame() override;

private:
    int Order() const override { return -2000; }  // runs first, so that nothing else gets its keys
    void ShowChoices();
    Routine AnswerLater(std::string answer, float seconds);

    Question question;
    Ref<Label> title, message;
    std::vector<Ref<Button>> buttons;
    Ref<CanvasGroup> group;
};

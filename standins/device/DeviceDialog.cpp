#include "standins/device/DeviceDialog.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/Mailbox.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"

DESCRIBE(DeviceDialog, Component, title, message, buttons, group, Answer)

// An empty text keeps the template's own.
static void Write(Label& label, const std::string& text) {
    if (!text.empty()) label.SetText(text);
}

DeviceDialog* DeviceDialog::Open(const char* templateName, Question question) {
    DeviceDialog* dialog = Create(TemplateNamed<DeviceDialog>(templateName));
    if (!dialog) return nullptr;
    dialog->object->KeepAcrossScenes();
    Write(*dialog->title, question.title);
    Write(*dialog->message, question.message);
    dialog->question = std::move(question);
    dialog->ShowChoices();
    return dialog;
}

void DeviceDialog::ShowChoices() {
    const std::vector<Choice>& choices = question.choices;
    for (size_t i = 0; i < buttons.size(); ++i) {
        SceneObject& button = *buttons[i]->object;
        button.SetActive(i < choices.size());
        if (i >= choices.size()) continue;
        if (choices.size() > 2) Rect::Of(button)->SetWidth(270);
        Write(*button.GetInChildren<Label>(), choices[i].caption);
        buttons[i]->reactions = {{object, "Answer", choices[i].answer}};
    }
}

void DeviceDialog::Answer(const std::string& answer) {
    Mailbox::Post([answered = question.answered, answer] { answered(answer); });
    object->Destroy();
}

void DeviceDialog::AutoAnswer(std::string answer, float seconds) {
    StartRoutine(AnswerLater(std::move(answer), seconds));
}

Routine DeviceDialog::AnswerLater(std::string answer, float seconds) {
    co_await RealSeconds(seconds);
    Answer(answer);
}

void DeviceDialog::OnFrame() {
    group->opacity += UnscaledFrameTime() / 0.3f;
    if (Input::Take(Key::Escape)) Answer("CLOSED");
}

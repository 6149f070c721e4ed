#include "game/services/DebugScreen.h"

#include "engine/Developer.h"
#include "engine/canvas/Label.h"

DESCRIBE(DebugScreen, Component, textPrefab, content, onlyErrors, ClearLog)
DESCRIBE(ClearLogButton, Component, ClearLog)

void DebugScreen::OnCreate() {
    MonoAwakeSingletonDontDestroy::OnCreate();
    if (Instance != this || !Developer::isOn) return;
    listener = AddLogListener(
        [this](LogLevel type, const std::string& message) { OnLogMessage(type, message); });
}

void DebugScreen::OnDestroy() {
    if (listener) RemoveLogListener(listener);
}

void DebugScreen::OnFrame() {
    if (Developer::KeyWentDown(Key::Backspace)) ClearLog();
}

void DebugScreen::OnLogMessage(LogLevel type, const std::string& message) {
    bool isShown = type == LogLevel::Error || (!onlyErrors && type == LogLevel::Info);
    if (!isShown || isAdding) return;
    ShowMessage((type == LogLevel::Error ? "Error: " : "Log: ") + message, type);
}

void DebugScreen::ShowMessage(const std::string& message, LogLevel type) {
    isAdding = true;
    if (texts.size() >= 16) {
        if (texts.front()) texts.front()->Destroy();
        texts.pop_front();
    }
    if (Label* line = Create(textPrefab, content.Get())) {
        line->SetText("\n" + message);
        if (type != LogLevel::Info) line->color = {1, 0, 0, 1};
        texts.push_back(line->object);
    }
    isAdding = false;
}

void DebugScreen::ClearLog() {
    for (auto& line : texts)
        if (line) line->Destroy();
    texts.clear();
}

void ClearLogButton::ClearLog() {
    if (DebugScreen::Instance) DebugScreen::Instance->ClearLog();
}

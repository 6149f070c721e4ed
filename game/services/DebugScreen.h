// An on-screen log for developers: the newest 16 lines.
#pragma once

#include <deque>

#include "engine/Log.h"
#include "engine/Template.h"
#include "game/services/MonoAwakeSingleton.h"

class Label;

class DebugScreen : public MonoAwakeSingletonDontDestroy<DebugScreen> {
public:
    void ShowMessage(const std::string& message, LogLevel type);
    void ClearLog();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void OnLogMessage(LogLevel type, const std::string& message);

    Template<Label> textPrefab;
    Ref<SceneObject> content;
    std::deque<Ref<SceneObject>> texts;  // oldest first
    bool onlyErrors = false;
    bool isAdding = false;  // prevents recursion if adding a line logs an error
    int listener = 0;
};

class ClearLogButton : public Component {
public:
    void ClearLog();
};

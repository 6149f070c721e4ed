// A wealthy player who presses whatever button is on the menu's screen, preferring those pressed
// least often.
#pragma once

#include "engine/Content.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Rect.h"
#include "engine/canvas/ScrollView.h"
#include "game/menu/ScreenScroll.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "tests/game/backend/TestSession.h"

class Walker : public TestSession {
public:
    Walker() : Walker(*ReadFile(Content::Folder() + "/players/rich.json")) {}
    explicit Walker(const std::string& player) {
        REQUIRE(WriteFile(PlayerFile(), player));
        StartBackend();
        listener = AddLogListener([this](LogLevel level, const std::string& line) {
            if (level == LogLevel::Error) errors.push_back(pressed + ": " + line);
        });
        REQUIRE(ReachMenu());
        AdvanceFrames(60);
    }
    ~Walker() {
        RemoveLogListener(listener);
        LocalizationController::SetLanguage(LanguageCodes::EN);
    }
    std::string PlayerFile() const { return DataFolder() + "/backend/player.json"; }

    void Press() { Press(Choose()); }
    static std::vector<Button*> FindPressableButtons() {
        std::vector<Button*> buttons = Scenes::FindAll<Button>();
        std::erase_if(buttons, [](Button* button) { return !CanBePressed(*button); });
        return buttons;
    }
    Button& Choose() {
        float end = ++presses / 30 % 2 == 0 ? 1 : 0;  // scrolls every list to its top or its bottom
        for (ScrollView* list : Scenes::FindAll<ScrollView>()) list->SetPosition({0, end});
        Button* next = LeastPressed();
        for (int i = 0; !next && i < 5; ++i) {  // while a notice is shown or a run is starting
            AdvanceFrames(20);
            backend->ReleaseReplies();
            LeaveRun();
            next = LeastPressed();
        }
        REQUIRE(next);
        pressed = PathOf(*next->object);
        ++pressCounts[pressed];
        return *next;
    }
    void Press(const Button& button) {
        Vector2 center = CenterOf(button), screen = Screen::Size();
        for (bool isDown : {true, false}) {
            Input::PostTouch(0, {center.x / screen.x, center.y / screen.y}, isDown);
            AdvanceFrame();
        }
        AdvanceFrames(framesBetween);
        LeaveRun();
        NoteOpenScreens();
    }
    static std::string PathOf(const SceneObject& object) {
        return object.Parent() ? PathOf(*object.Parent()) + "/" + object.name : object.name;
    }
    static void LeaveRun() {
        if (Scenes::ActiveName() == "MenuScene") return;
        Scenes::Load("MenuScene");
        AdvanceFrames(60);
    }

    std::set<std::string> seen;  // pages and popups
    std::vector<std::string> errors;
    int framesBetween = 40;
    std::string pressed;  // path of the last button
    std::map<std::string, int> pressCounts;

private:
    Button* LeastPressed() {
        Button* least = nullptr;
        for (Button* button : FindPressableButtons())
            if (!least || PressCount(*button) < PressCount(*least)) least = button;
        return least;
    }
    static Vector2 CenterOf(const Button& button) {
        const Rect& rect = *Rect::Of(*button.object);
        return rect.ToScreen(rect.Center());
    }
    static bool CanBePressed(const Button& button) {
        if (!button.isInteractable || !IsInteractable(*button.object)) return false;
        std::vector<SceneObject*> elements = Touches::ElementsAt(CenterOf(button));
        const SceneObject* top = elements.empty() ? nullptr : elements.front();
        while (top && top != button.object) top = top->Parent();
        return top;
    }
    int PressCount(const Button& button) { return pressCounts[PathOf(*button.object)]; }
    void NoteOpenScreens() {
        seen.insert(ScreenScroll::Instance->GetCurrentlyActiveScreen()->name);
        if (CustomScreen* popup = PopupManager::Instance->CurrentlyActivePopup())
            seen.insert(popup->object->name);
    }

    int presses = 0;
    int listener;
};

// What the heroes say to each other on their way. It stops nobody.
#pragma once

#include <string>

#include "game/services/MonoAwakeSingleton.h"

class Animator;
class Label;

class TutorialInfoScreen : public MonoAwakeSingleton<TutorialInfoScreen> {
public:
    void ShowTutorialText(const std::string& text);
    void WaitHorShowingText(const std::string& text);  // once the stage runs

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnSceneLoaded(const std::string& scene);
    Routine ShowOnceRunning(std::string text);

    Ref<Label> _skillDescription;
    Ref<Animator> _anim;
};

// They say it where a chapter begins, until the player has won a room there.
class ArrivalTalk : public Component {
protected:
    void OnFirstFrame() override { StartRoutine(Say()); }

private:
    Routine Say();
    std::string text;  // its key
};

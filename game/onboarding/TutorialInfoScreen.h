// What the heroes say to each other along the way. The game goes on meanwhile.
#pragma once

#include <string>

#include "game/services/MonoAwakeSingleton.h"

class Animator;
class Label;

class TutorialInfoScreen : public MonoAwakeSingleton<TutorialInfoScreen> {
public:
    void ShowTutorialText(const std::string& text);
    void WaitHorShowingText(const std::string& text);  // once the stage is running

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnSceneLoaded(const std::string& scene);
    Routine ShowOnceRunning(std::string text);

    Ref<Label> _skillDescription;
    Ref<Animator> _anim;
};

// The heroes' dialogue at the start of a chapter, until the player has cleared a room there.
class ArrivalTalk : public Component {
protected:
    void OnFirstFrame() override { StartRoutine(Say()); }

private:
    Routine Say();
    std::string text;  // text key
};

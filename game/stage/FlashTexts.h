// Big words at the start and the end of a fight.
#pragma once

#include "engine/Event.h"
#include "game/services/IPooledObject.h"
#include "game/services/MonoAwakeSingleton.h"

class Animator;
class Joystick;
class Label;

// A word that pops up in the middle of the screen and disappears again.
class FlashTextControl : public MonoAwakeSingleton<FlashTextControl>, public IPooledObject {
public:
    void Initialize() override;
    void Activate();  // a random one of its own texts
    void Activate(const std::string& text);
    void ActivateInFight(const std::string& text);  // smaller, where it covers nobody
    void Deactivate();

    virtual void AnimationEvent_SwishSound() {}
    virtual void AnimationEvent_BoomSound();

protected:
    void OnFirstFrame() override;

    Ref<Label> _TextObj;

private:
    Routine CelebrateStageEnd();

    std::vector<std::string> _Texts;
    Ref<SceneObject> _CanvasObject;
    Ref<Label> _SmallTextObj;
    Ref<Animator> _anim;
};

// In levels without a camera flight, holds the fight until the word has been read.
class FightTextControl : public Component {
public:
    static inline Event<> OnFightTextFinished;
    static inline Ref<FightTextControl> Instance;
    bool FightTextFinished = false;

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    Routine ShowFight();
    Ref<Joystick> _joystick;
};

// "3, 2, 1, GO!"
class FightCountdownScreen : public MonoAwakeSingleton<FightCountdownScreen> {
public:
    bool IsCountdownInProgress = false;
    void StartCountdown(float offset);

private:
    Routine Countdown(float seconds);
    void Show(const std::string& text, const char* sound);

    int CountdownDuration = 3;
    Ref<Label> countdownTextObj;
    Ref<Animator> anim;
};

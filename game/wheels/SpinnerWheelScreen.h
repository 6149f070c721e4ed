// The screens of a stage's wheel: the first one, and one for a second spin, which costs a video.
#pragma once

#include "engine/Component.h"
#include "game/wheels/LuckyWheel.h"

class Label;
class SpinnerWheel;

// The parts of a screen in one of its styles.
class SpinnerWheelScreen : public Component {
public:
    Ref<LuckyWheel> SpinWheel;
    Ref<SceneObject> StartSpinningButton, GoBackButton;
    Ref<Label> TimerText;        // how long the partner is waited for
    Ref<SceneObject> GlowImage;  // behind the button, for who has never seen one
};

class SpinnerWheelRightShower : public Component {
public:
    static void Show(const char* screenName, SpinnerWheel& wheel);

    void SpinTheWhell();
    void SpinWheelForAd();  // the video spins it when it is over
    void GoBack();          // without a reward

private:
    void ActivateSpinnerWheel(SpinnerWheel& newWheel);
    Routine ShowButtons();
    Routine ShowCloseButton();
    Routine Play();
    Routine WaitForSpin();
    Routine WaitForPartner();
    void ShowWaiting(float secondsLeft) const;
    void Finish(const Reward& won);
    void GiveReward(const Reward& won);
    Routine ShowSkill(std::shared_ptr<Skill> skill);
    bool OfferAdSpin();

    std::vector<Ref<SpinnerWheelScreen>> SpinnerWheels;  // by type

    Ref<SpinnerWheel> wheel;         // gone when the partner has led on into the next level
    Ref<SpinnerWheelScreen> screen;  // the one that is seen
    bool isSpun = false;
    RoutineHandle play;
};

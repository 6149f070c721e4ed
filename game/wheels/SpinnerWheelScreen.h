// The screens of a stage's wheel: one for the first spin, one for the second, which costs a video.
#pragma once

#include "engine/Component.h"
#include "game/wheels/LuckyWheel.h"

class Label;
class SpinnerWheel;

// The widgets of one style of such a screen. SpinnerWheelRightShower picks the style and runs the
// screen.
class SpinnerWheelScreen : public Component {
public:
    Ref<LuckyWheel> SpinWheel;
    Ref<SceneObject> StartSpinningButton, GoBackButton;
    Ref<Label> TimerText;        // countdown while waiting for the partner
    Ref<SceneObject> GlowImage;  // behind the button, on the player's very first wheel
};

class SpinnerWheelRightShower : public Component {
public:
    static void Show(const char* screenName, SpinnerWheel& wheel);

    void SpinTheWhell();
    void SpinWheelForAd();  // the wheel spins when the video is over
    void GoBack();          // leaves without a reward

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

    std::vector<Ref<SpinnerWheelScreen>> SpinnerWheels;  // one for each type of wheel

    Ref<SpinnerWheel> wheel;         // null if the partner has already moved on to the next level
    Ref<SpinnerWheelScreen> screen;  // the visible one
    bool isSpun = false;
    RoutineHandle play;
};

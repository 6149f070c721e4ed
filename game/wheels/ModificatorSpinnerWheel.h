// The wheel that starts a run: it asks whether there is energy, spins and opens the portal.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "game/Enumerations.h"
#include "game/wheels/WheelSpin.h"

class ArrowMenuSpinnerWheel;
class MenuSpinnerHighlighter;
struct BackendReply;

class ModificatorSpinnerWheel : public Component {
public:
    // Players are never given any modificator.
    bool GiveReward() const { return !drawnForEachSpin.empty(); }

    void SpinnerWheelButtonClick();
    void OnModificatorIconClick(int segment);  // tells what that field stands for
    void OnButtonClickSound();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void CheckContent(ContentReport& report) const override;
    bool IsBusy() const { return awaited || spin.IsRunning() || isLeaving; }
    void PrepareWheel();
    void Spin();
    void SpinTheWheel();
    void AskForEnergy();
    void EndWait();
    Routine GiveUp(int question);
    void PlayResponseButtonClick(const BackendReply& reply);
    void GetReward();

    int _numOfFields = 8;
    int _numOfCirlces = 4;            // whole turns of a spin
    float _wheelRotationTime = 3.5f;  // seconds
    WheelSpin::Direction _wheelDirection = WheelSpin::Direction::Clockwise;
    Ref<ArrowMenuSpinnerWheel> _arrow;
    Ref<MenuSpinnerHighlighter> _highlighter;
    Ref<SceneObject> _arrowNotification, _glowNotification;  // invite to press

    // For the game's makers: each spin gives one of these, and M spins without a run.
    std::vector<Modificators> drawnForEachSpin;
    bool _testing = false;

    WheelSpin spin;
    int questions = 0;
    int awaited = 0;                 // the number of the question that is out; 0 for none
    bool isLeaving = false;          // the run comes
    int _fixedModificatorIndex = 0;  // spins since the menu opened
};

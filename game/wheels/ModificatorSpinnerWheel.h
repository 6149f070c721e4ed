// The wheel that starts a run: it checks that there is enough energy, spins and opens the portal.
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
    // Always false for players, who never get a modificator.
    bool GiveReward() const { return !drawnForEachSpin.empty(); }

    void SpinnerWheelButtonClick();
    void OnModificatorIconClick(int segment);  // explains that field
    void OnButtonClickSound();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void CheckContent(ContentReport& report) const override;
    bool IsBusy() const { return pendingRequest || spin.IsRunning() || isLeaving; }
    void PrepareWheel();
    void Spin();
    void SpinTheWheel();
    void RequestEnergyCheck();
    void EndWait();
    Routine GiveUp(int request);
    void PlayResponseButtonClick(const BackendReply& reply);
    void GetReward();

    int _numOfFields = 8;
    int _numOfCirlces = 4;            // full turns per spin
    float _wheelRotationTime = 3.5f;  // seconds
    WheelSpin::Direction _wheelDirection = WheelSpin::Direction::Clockwise;
    Ref<ArrowMenuSpinnerWheel> _arrow;
    Ref<MenuSpinnerHighlighter> _highlighter;
    Ref<SceneObject> _arrowNotification, _glowNotification;  // prompt the player to spin

    // For developers: each spin gives one of these, and M spins without starting a run.
    std::vector<Modificators> drawnForEachSpin;
    bool _testing = false;

    WheelSpin spin;
    int requestCount = 0;
    int pendingRequest = 0;          // 0 if there is none
    bool isLeaving = false;          // the run is about to start
    int _fixedModificatorIndex = 0;  // spins since the menu opened
};

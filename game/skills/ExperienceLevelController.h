// The hero's experience within a run: the bar that shows it, and the choices of skills it brings.
#pragma once

#include "engine/Component.h"
#include "engine/animation/Curve.h"

class Image;
class Label;

class ExperienceLevelController : public Component {
public:
    static inline Ref<ExperienceLevelController> Instance;

    int LevelUpCounter = 0;  // level-ups earned and not yet chosen; exits wait for them
    bool SyncLevelUp =
        true;  // whether the choice waits until both players of a shared run can choose

    // The choice opens when the bar has been filled.
    void AddExperience(float xp, bool saveProgress);
    void LevelUpScreenInitialization();  // opens the next choice, in a shared run for both
    void ShowLevelUpScreen();            // for this player, if a level-up is pending

    int LevelToChooseFor() const;  // of several, the first one comes first
    static bool IsLevelUpPending() { return Instance && Instance->LevelUpCounter > 0; }

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void ExecuteLevelUp();
    float Progress() const;
    void Show(float progress);
    Routine FillBar();
    Routine Shake();
    Routine ChangeToMaster();

    Ref<Image> FillImg;
    Ref<Label> LevelText;
    float LerpSpeed = 1.8f;  // of the filling, whole passes of the curve a second
    Curve _lerpSpeedCurve;
    float shakeSpeed = 25;     // sweeps a second
    float shakeIntencity = 5;  // points

    float _shown = 0;  // levels gained with the part of the present one, as the bar stands
    RoutineHandle _fill, _shake, _changeToMaster;
    bool shakeActive = false;
};

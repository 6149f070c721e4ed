// The hero's experience within a run: its bar, and the skill choices that it brings.
#pragma once

#include "engine/Component.h"
#include "engine/animation/Curve.h"

class Image;
class Label;

class ExperienceLevelController : public Component {
public:
    static inline Ref<ExperienceLevelController> Instance;

    int LevelUpCounter = 0;   // level-ups without a skill chosen yet; exits wait for them
    bool SyncLevelUp = true;  // in a shared run, wait until both players can choose

    // The skill choice opens once the bar has filled up.
    void AddExperience(float xp, bool saveProgress);
    void LevelUpScreenInitialization();  // opens the next choice; in a shared run, for both
    void ShowLevelUpScreen();            // for this player only, if a level-up is pending

    int NextPendingLevel() const;  // the lowest of the pending levels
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
    Routine WaitForHost();

    Ref<Image> FillImg;
    Ref<Label> LevelText;
    float LerpSpeed = 1.8f;  // speed of the bar, in passes of the curve per second
    Curve _lerpSpeedCurve;
    float shakeSpeed = 25;     // sweeps per second
    float shakeIntencity = 5;  // points

    float _shown = 0;  // what the bar shows: levels gained, plus a fraction of the next
    RoutineHandle _fill, _shake, _waitForHost;
    bool shakeActive = false;
};

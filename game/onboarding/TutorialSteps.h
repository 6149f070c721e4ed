// Tutorial steps that wait for something, or change what the screen shows.
#pragma once

#include "engine/Math.h"
#include "game/onboarding/Tutorial.h"

class TutorialResources;

// Shows a line of dialogue or a hint. The fight goes on meanwhile.
class TutorialShowPopUpInfo : public Tutorial {
public:
    enum class CloseWay { Time, EnemyDefeat, Distance, Nothing };
    enum class HoSpeaksInTutorial { Nobady, Mentor, Player };

    void DoTutorial() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void ShowSpeaker();
    void HandleTap();
    bool IsTimeToClose();
    void Close();
    void End();

    CloseWay WayToClose = CloseWay::Time;
    float DistanceToCross = 0;  // from the hero's starting point; skipped if already covered
    float TimeToShow = 0;       // seconds
    bool ShowExpBar = false, HideExpBar = false;
    bool WaitForClick = false;  // the time starts with the first tap
    bool InstantClose = false;  // one tap shows it in full, the next one closes it
    HoSpeaksInTutorial HoSpeaks = HoSpeaksInTutorial::Nobady;
    bool ShowHideTapToClose = false;
    std::string LocalizationKey;

    Ref<TutorialResources> screen;
    Ref<SceneObject> enemy;
    Vector3 start;
    float secondsShown = 0;
    bool mayClose = false, isTapped = false, isFullyShown = false;
};

// Two steps: the first replaces the top of the screen with two black bars, the second brings it
// back.
class TutorialBlackPanelDown : public Tutorial {
protected:
    void OnFrame() override;

private:
    bool NeedTrigger = false;  // waits until the hero reaches a `TriggerCinematic`
    float remaining = 0.5f;    // seconds until the bars are in place
    bool hasBegun = false;
};
class TutorialBlackPanelUp : public Tutorial {
public:
    void DoTutorial() override;
};

// Hides the top of the screen, which is revealed later, part by part.
class TutorialHideGameHUDObjects : public Tutorial {
public:
    bool KeepsCoins = false;  // in rooms with coins to earn

    void DoTutorial() override { FinishStep(); }

protected:
    void OnFirstFrame() override;
};

// Waits until one of the room's enemies is dead, or all of them; earlier kills count.
// With WaitsForHearts, it waits until hearts lie in the room or all enemies are dead.
class TutorialEnemyKilled : public Tutorial {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    bool IsDone() const;

    bool WaitsForAll = false, WaitsForHearts = false;
    std::vector<Ref<SceneObject>> enemies;
};

class TutorialMentorWait : public Tutorial {
protected:
    void OnFrame() override;

private:
    float WaitTime = 0;  // seconds
    bool SkipWithClick = false, DontWaitForSkillInfo = false;
};

class TutorialPause : public Tutorial {  // hides or shows the joystick
    void OnFrame() override;

    bool IsPaused = false;
};

class TutorialWaitForSpinnerWheel : public Tutorial {
    void OnFrame() override;
};

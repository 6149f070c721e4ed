// The steps of the tutorial's rooms that wait for something, or change what the screen shows.
#pragma once

#include "game/onboarding/Tutorial.h"

class TutorialResources;

// Somebody says something, or a hint stands there. The fight goes on behind it.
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
    void Hurry();
    bool IsTimeToClose();
    void Close();
    void End();

    CloseWay WayToClose = CloseWay::Time;
    float DistanceToCross = 0;  // from where the hero entered: who has walked needs no words
    float TimeToShow = 0;       // seconds
    bool ShowExpBar = false, HideExpBar = false;
    bool WaitForClick = false;  // its time begins with the first tap
    bool InstantClose = false;  // a tap shows all of it, the next one closes it
    HoSpeaksInTutorial HoSpeaks = HoSpeaksInTutorial::Nobady;
    bool ShowHideTapToClose = false;
    std::string LocalizationKey;

    Ref<TutorialResources> screen;
    Ref<SceneObject> enemy;
    Vector3 start;
    float shown = 0;  // seconds
    bool mayClose = false, isTapped = false, isWhole = false;
};

// The head of the screen makes way for two bars, and comes back.
class TutorialBlackPanelDown : public Tutorial {
protected:
    void OnFrame() override;

private:
    bool NeedTrigger = false;  // waits until the hero has come to a `TriggerCinematic`
    float left = 0.5f;         // seconds until the bars stand
    bool hasBegun = false;
};
class TutorialBlackPanelUp : public Tutorial {
public:
    void DoTutorial() override;
};

// What the head of the screen shows comes later, piece by piece.
class TutorialHideGameHUDObjects : public Tutorial {
public:
    bool KeepsCoins = false;  // where some are earned

    void DoTutorial() override { HandOver(); }

protected:
    void OnFirstFrame() override;
};

// Until one of the room's enemies is beaten, or all are: some may have been already.
class TutorialEnemyKilled : public Tutorial {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    bool WaitsForAll = false;
    std::vector<Ref<SceneObject>> enemies;
};

class TutorialMentorWait : public Tutorial {
protected:
    void OnFrame() override;

private:
    float WaitTime = 0;  // seconds
    bool SkipWithClick = false, DontWaitForSkillInfo = false;
};

class TutorialPause : public Tutorial {  // takes the stick away, or gives it back
    void OnFrame() override;

    bool IsPaused = false;
};

class TutorialWaitForSpinnerWheel : public Tutorial {
    void OnFrame() override;
};

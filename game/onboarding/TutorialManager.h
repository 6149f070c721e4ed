// The first-run tutorial; exists exactly while it runs.
#pragma once

#include "engine/Component.h"

class EnemyBehavior;

class TutorialManager : public Component {
public:
    static inline Ref<TutorialManager> Instance;

    bool PauseGateAtBeginning = true;  // holds the exits shut until a hero is chosen
    bool IsThereBossGate = false;
    bool IsTutorialFinish = false;
    bool IsTriggered = false;  // the hero has come to where a talk begins
    int ActiveScene = 0;
    std::vector<std::string> TutorialScenes;
    std::string WeatherID;
    int PlayerHitCounter = 0;
    Ref<EnemyBehavior> FakeCoop;  // the tutorial's partner
    int HealtfOfFakeCoop = 0;

    void ClearSteps() {}
    void HideHint() {}
    bool OptionalTutorialFlag = false;  // played again from the menu
    void LoadMenuScene() {}
    void LoadGamesparksSplashScreen() {}
    void LoadTutorialScenes() {}
};

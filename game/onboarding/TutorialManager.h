// The first-run tutorial; exists exactly while it runs.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

struct SkillToIcon;

struct TutorialSkillSet {  // what one level-up offers
    Skills FirstSkill = Skills::Shield, SecondSkill = Skills::Shield, ThirdSkill = Skills::Shield;
    int RecomendedSkillIndex = 0;
};

struct WheelSkills {
    GenericRewardType RewardType{};
    Skills SkillEnum{};  // if it is one
    int RewardValue = 0;
};
struct WheelReward {
    std::vector<WheelSkills> MainSkill, OtherSkills;  // six in all; the first one is won
};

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
    Ref<class FakeCoop> FakeCoop;  // the tutorial's partner
    int HealtfOfFakeCoop = 0;

    std::vector<TutorialSkillSet> TutorialSkills;  // for each level of the hero, from the second on
    int RecomendedSkillIndex = 0;                  // which card the player is pointed to
    std::vector<SkillToIcon> SetTutorialSkills();  // for the hero's present level

    WheelReward TutorialWheelSkills;
    bool SpinnerWheelDone = false;  // it has been spun

    void ClearSteps() {}
    bool OptionalTutorialFlag = false;  // played again from the menu
    void LoadMenuScene() {}
    void LoadGamesparksSplashScreen() {}
    void LoadTutorialScenes() {}
};

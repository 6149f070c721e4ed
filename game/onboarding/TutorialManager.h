// The first-run tutorial; exists exactly while it runs, and so tells everybody else that it does.
// It leads through its rooms one after the other, and starts in each the chain of its steps. The
// session begins and the backend's tables load meanwhile; they are taken over at its end.
#pragma once

#include "game/Enumerations.h"
#include "game/backend/records/Characters.h"
#include "game/onboarding/TutorialProgress.h"
#include "game/services/MonoAwakeSingleton.h"
#include "game/stage/TutorialInfoDescription.h"
#include "game/stage/TutorialRun.h"

class Player;
class Tutorial;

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

struct HealDataForTutorial {  // the first enemies of a room surely leave hearts
    int NumberOfMedkits = 0;
    int Level = 0;  // counted from 1
};

struct TutorialInfo {  // what the stage's info box tells in a room
    std::string LvlName;
    float ScaleSize = 1;
    TutorialDescriptionType InfoType = TutorialDescriptionType::None;
    std::string Info;  // a key of the texts
};

class TutorialManager : public MonoAwakeSingletonDontDestroy<TutorialManager>, public TutorialRun {
public:
    std::vector<std::string> TutorialScenes;  // in the order in which they are played
    bool IsTutorialFinish = false;
    bool OptionalTutorialFlag = false;  // played again from the menu
    std::string WeatherID;
    std::vector<GamesparksData::ABTestData> ABTestParameters;  // until the backend's are there

    // What steps, rooms and heroes tell each other
    int CharacterSelection = 0;  // 0 none yet, 1 Zid, 2 Derov
    bool IsDerov() const { return CharacterSelection == 2; }
    static constexpr float DerovsSpeed = 1.5f;
    bool InfoTextReadyToScaleDown = false;  // the speech bubble has shrunk
    bool IsRewardHeal = false;
    bool SpinnerWheelDone = false;
    int HealtfOfFakeCoop = -1;   // the partner's, carried from room to room; -1 before the first
    Ref<SceneObject> HealthBar;  // the hero's, hidden until he is chosen

    // The chain of steps
    std::vector<Ref<Tutorial>> ListOfTutorials;  // the present room's
    void SetCurrentTutorial(int currentOrder);
    Tutorial* GetTutorialByOrder(int order) const;
    void ClearTutorialList() { ListOfTutorials.clear(); }

    // What fights and wheels bring
    std::vector<TutorialSkillSet> TutorialSkills;  // for each level of the hero, from the second on
    std::vector<SkillToIcon> SetTutorialSkills() override;  // for the hero's present level
    WheelReward TutorialWheelSkills;
    std::vector<HealDataForTutorial> HealData;
    void AssignHearts() const override;
    void ShowHeroName(HealthUI& bar) const override;

    // The way through it and out
    int RoomCount() const override { return int(TutorialScenes.size()); }
    const std::string& Weather() const override { return WeatherID; }
    void LoadTutorialScenes() override;
    bool CheckIsTutorialFinish() override;
    void CloseResult() override;
    void LoadMenuScene();
    void LoadGamesparksSplashScreen();
    void SkipTutorial();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    int Order() const override { return -11; }  // before hits are resolved: it may spare the hero

    // Whoever has closed the game goes on in the room that he had reached.
    void RecallProgress();
    void GoOn(Player& hero);
    void GiveBackSkills(Player& hero);
    void KeepProgress(const Player& hero) const;
    void Finish();

    void OnSceneLoaded(const std::string& scene);
    void ShowTutorialInfo(const std::string& scene);
    void MeetPartner();
    Routine LoadFirstScene();
    Routine HideHero();
    Routine ShowInfoOnceRunning(ptrdiff_t index);

    std::vector<TutorialInfo> _tutorialInfos;
    TutorialProgress _progress;      // from which this goes on, until the hero has it back
    Ref<class Player> _boostedHero;  // hits hard from the start
};

class TutorialSkip : public Component {  // on the pause screen's button
public:
    void SkipTutorial();
};

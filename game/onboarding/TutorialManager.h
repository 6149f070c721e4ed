// The first-run tutorial. Exists only while it is running, which is how other code detects it. It
// goes through its rooms in order, and starts the chain of steps in each. Meanwhile the player is
// signed in and the backend's tables are loaded; they are applied at the end.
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
    Skills SkillEnum{};  // if the reward is a skill
    int RewardValue = 0;
};
struct WheelReward {
    std::vector<WheelSkills> MainSkill, OtherSkills;  // six in all; the first one is always won
};

struct HealDataForTutorial {  // how many of a room's enemies are sure to drop a heart
    int NumberOfMedkits = 0;
    int Level = 0;  // counted from 1
};

struct TutorialInfo {  // what the stage's info box says in a room
    std::string LvlName;
    float ScaleSize = 1;
    TutorialDescriptionType InfoType = TutorialDescriptionType::None;
    std::string Info;  // text key
};

class TutorialManager : public MonoAwakeSingletonDontDestroy<TutorialManager>, public TutorialRun {
public:
    std::vector<std::string> TutorialScenes;  // in the order in which they are played
    bool IsTutorialFinish = false;
    bool OptionalTutorialFlag = false;  // replayed from the menu
    std::string WeatherID;
    std::vector<GamesparksData::ABTestData> ABTestParameters;  // until the backend's arrive

    // State shared by steps, rooms and heroes
    int CharacterSelection = 0;  // 0 none yet, 1 Zid, 2 Derov
    bool IsDerov() const { return CharacterSelection == 2; }
    static constexpr float DerovsSpeed = 1.5f;
    bool InfoTextReadyToScaleDown = false;  // the speech bubble has shrunk
    bool IsRewardHeal = false;
    bool SpinnerWheelDone = false;
    int HealtfOfFakeCoop = -1;   // the partner's, kept between rooms; -1 until he appears
    Ref<SceneObject> HealthBar;  // the hero's, hidden until he is chosen

    // The chain of steps
    std::vector<Ref<Tutorial>> ListOfTutorials;  // of the current room
    void SetCurrentTutorial(int currentOrder);
    Tutorial* GetTutorialByOrder(int order) const;
    void ClearTutorialList() { ListOfTutorials.clear(); }

    // Skills, wheel rewards and hearts
    std::vector<TutorialSkillSet> TutorialSkills;  // one for each hero level, starting at 2
    std::vector<SkillToIcon> SetTutorialSkills() override;  // for the hero's current level
    WheelReward TutorialWheelSkills;
    std::vector<HealDataForTutorial> HealData;
    void AssignHearts() const override;
    void ShowHeroName(HealthUI& bar) const override;

    // Progress through the rooms, and the end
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
    int Order() const override { return -11; }  // before hits are resolved, to keep the hero alive

    // Players who closed the game resume in the room they had reached.
    void RestoreProgress();
    void RestoreHero(Player& hero);
    void RestoreSkills(Player& hero);
    void StoreProgress(const Player& hero) const;
    void Finish();

    void OnSceneLoaded(const std::string& scene);
    void ShowTutorialInfo(const std::string& scene);
    void SetUpPartner();
    Routine LoadFirstScene();
    Routine HideHero();
    Routine ShowInfoOnceRunning(ptrdiff_t index);

    std::vector<TutorialInfo> _tutorialInfos;
    TutorialProgress _progress;      // to resume from; cleared once the hero has it back
    Ref<class Player> _boostedHero;  // the hero who has received his initial skills
};

class TutorialSkip : public Component {  // on the pause screen's button
public:
    void SkipTutorial();
};

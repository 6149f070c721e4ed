// What the stage, its rooms and heroes share with the first-run tutorial, whose rooms take the
// places of a run's levels. Whoever only asks whether it runs calls IsInTutorial().
#pragma once

#include "engine/Object.h"
#include "game/Enumerations.h"

class CharacterBehavior;
class HealthUI;
struct SkillToIcon;

class TutorialRun {
public:
    static inline Ref<TutorialRun> Present;  // exactly while it runs

    virtual ~TutorialRun() = default;

    // The rooms
    int ActiveScene = 0;  // the present one, counted from 1
    virtual int RoomCount() const = 0;
    bool IsInLastRoom() const { return ActiveScene >= RoomCount(); }
    virtual const std::string& Weather() const = 0;
    virtual void LoadTutorialScenes() = 0;     // the next one, and after the last one the menu
    virtual bool CheckIsTutorialFinish() = 0;  // at a room's exit: wins after the last one
    virtual void CloseResult() = 0;            // after that

    // What happens in them
    bool PauseGateAtBeginning = true;  // holds the exits shut until a hero is chosen
    bool IsThereBossGate = false;      // the partner waits until it is down
    bool IsTriggered = false;          // the hero has come to where a talk begins
    int PlayerHitCounter = 0;
    Ref<CharacterBehavior> Partner;         // fights beside the hero in the present room
    virtual void AssignHearts() const = 0;  // once the room's enemies stand
    virtual void ShowHeroName(HealthUI& bar) const = 0;  // the player chooses it meanwhile

    // The hero's level-ups
    virtual std::vector<SkillToIcon> SetTutorialSkills() = 0;  // none: chance chooses
    int RecomendedSkillIndex = 0;  // which card the player is pointed to
};

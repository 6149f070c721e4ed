// The first-run tutorial, as the stage, its rooms and heroes see it. Its rooms take the place of a
// run's levels. To check only whether it is running, call IsInTutorial().
#pragma once

#include <string>

#include "engine/Object.h"
#include "game/Enumerations.h"

class CharacterBehavior;
class HealthUI;
struct SkillToIcon;

class TutorialRun {
public:
    static inline Ref<TutorialRun> Present;  // set only while it is running

    virtual ~TutorialRun() = default;

    // Rooms
    int ActiveScene = 0;  // the current one, counted from 1
    virtual int RoomCount() const = 0;
    bool IsInLastRoom() const { return ActiveScene >= RoomCount(); }
    virtual const std::string& Weather() const = 0;
    virtual void LoadTutorialScenes() = 0;     // loads the next room, or the menu after the last
    virtual bool CheckIsTutorialFinish() = 0;  // at a room's exit; the last one wins the tutorial
    virtual void CloseResult() = 0;            // after the victory

    // Events in the rooms
    bool PauseGateAtBeginning = true;  // keeps the exits closed until a hero is chosen
    bool IsThereBossGate = false;      // the partner waits until the gate is down
    bool IsTriggered = false;          // the hero has reached the start of a dialogue
    int PlayerHitCounter = 0;
    Ref<CharacterBehavior> Partner;         // fights beside the hero in the current room
    virtual void AssignHearts() const = 0;  // once the room's enemies are registered
    virtual void ShowHeroName(HealthUI& bar) const = 0;  // the player chooses it in the tutorial

    // The hero's level-ups
    virtual std::vector<SkillToIcon> SetTutorialSkills() = 0;  // if empty, the choices are random
    int RecomendedSkillIndex = 0;                              // the card pointed out to the player
};

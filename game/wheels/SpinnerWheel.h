// The wheel that comes up in some levels once the fight is over, and gives each player a reward.
#pragma once

#include "engine/Template.h"
#include "game/skills/encounters/Encounter.h"
#include "game/wheels/LuckyWheel.h"

class SpinnerWheel : public Encounter {
public:
    ChapterSpinnerWheelType Type{};     // gold or steel
    std::vector<Reward> ListOfRewards;  // the defaults apply without a backend
    int RewardIndexToGive = 0;          // picked by the master client for both players
    bool IfOtherPlayerFinish = false;   // the partner has finished their spin
    bool AdSpinnerWheel = false;        // can be spun a second time, for a video
    bool ForAd = false;                 // this is the second spin

    bool IsDone() const override { return isOpened && Encounter::IsDone(); }
    void ShowSpinningWheel();  // as soon as no other screen is open
    void SetRewardIndex(int index);
    void ChooseSkills();  // separately for each player
    void FillForAd();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTouched() override;
    bool CanBeTouchedBy(const Collider& other) const override;
    void CheckContent(ContentReport& report) const override;

private:
    void Fill(Enumerations::SpinningWheelType type);
    bool HasAppeared() const;
    Routine AnimateAppearance();

    Enumerations::SpinningWheelType SpinningWheelType{};
    std::vector<Ref<SceneObject>> figures;  // one per `Type`: gold and steel
    bool isScreenRequested = false, isOpened = false;
};

// Placed where a wheel may appear; chooses one at the start of the level.
class SpinnerWheelInstantiator : public Component {
protected:
    void OnFirstFrame() override;

private:
    const Template<SpinnerWheel>& Choose() const;

    bool AdSpinnerWheel = false;
    Template<SpinnerWheel> SingleplayerSpinnerWheel, MultiplayerSpinnerWheel,
        PortalAndSkillSpinnerWheel;
};

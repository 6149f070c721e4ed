// The wheel that comes up in some levels once the fight is over, and gives each player a reward.
#pragma once

#include "engine/Template.h"
#include "game/skills/encounters/Encounter.h"
#include "game/wheels/LuckyWheel.h"

class SpinnerWheel : public Encounter {
public:
    ChapterSpinnerWheelType Type{};     // golden, or of steel
    std::vector<Reward> ListOfRewards;  // these ones without a backend
    int RewardIndexToGive = 0;          // the room's master has drawn it for both players
    bool IfOtherPlayerFinish = false;   // the partner has spun his
    bool AdSpinnerWheel = false;        // it can be spun once more, for a video
    bool ForAd = false;                 // and now is

    bool IsDone() const override { return isOpened && Encounter::IsDone(); }
    void ShowSpinningWheel();  // as soon as the player has time for it
    void TakeRewardIndex(int index);
    void ChooseSkills();  // for each player his own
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
    bool IsUp() const;
    Routine ComeUp();

    Enumerations::SpinningWheelType SpinningWheelType{};
    std::vector<Ref<SceneObject>> figures;  // of each type
    bool isWanted = false, isOpened = false;
};

// Stands in the wheel's place, and decides when the level begins which one it is.
class SpinnerWheelInstantiator : public Component {
protected:
    void OnFirstFrame() override;

private:
    const Template<SpinnerWheel>& Choose() const;

    bool AdSpinnerWheel = false;
    Template<SpinnerWheel> SingleplayerSpinnerWheel, MultiplayerSpinnerWheel,
        PortalAndSkillSpinnerWheel;
};

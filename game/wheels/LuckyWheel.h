// A wheel with six rewards, for the menu and for stages; "base": "LuckyWheel" puts it on a screen.
//
// The reward is picked first, and the spin then ends on it:
//     ListOfRewards = RewardsOf(SpinningWheelType::CoinAndSkill);
//     RewardIndexToGive = PickReward(ListOfRewards, RewardIndexToGive);
//     wheel->SetReawards(ListOfRewards, RewardIndexToGive, true);
//     ...
//     wheel->Spin();  // 3.8 s, with its sounds; then the won field flashes for half a second
//     while (wheel->IsSpinning()) co_await NextFrame();
//     co_await Seconds(0.5f);
//     Give(*wheel->Won());
#pragma once

#include <memory>
#include <vector>

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"
#include "game/wheels/WheelSpin.h"

class Image;
class Label;
class Rect;
class Skill;

struct Reward {
    GenericRewardType RewardType{};
    SpriteName Texture;  // its own icon; if empty, that of its type
    int Ammount = 0;
    float Chance = 0;  // in percent
    std::shared_ptr<Skill> SkillReward;
};

// The rewards of a wheel, in the backend's order.
std::vector<Reward> RewardsOf(SpinningWheelType type, int multiplier = 1);
// Returns the index of a random reward, or `fallback` if the chances don't add up to 100.
int PickReward(const std::vector<Reward>& rewards, int fallback = 0);

// One sixth of a wheel.
class WheelField : public Component {
public:
    void Show(const Reward& reward, bool showText);
    Routine Flash();  // for the winning field

private:
    Ref<Image> Icon, Background, Outline;  // Background is for blueprints, Outline the highlight
    Ref<Label> amount;
};

class LuckyWheel : public Component {
public:
    // Puts the winning reward where the spin will end, and the others behind it.
    void SetReawards(const std::vector<Reward>& rewards, int winningIndex, bool showText);
    void Spin();
    bool IsSpinning() const { return spin.IsRunning(); }
    const Reward* Won() const;  // the reward at the pointer; null if the field is empty

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void CheckContent(ContentReport& report) const override;
    void Turn();
    int FieldOnTop() const;

    Ref<Rect> SpinWheel, ArrowAnim;                // the pointer turns about its pivot
    std::vector<Ref<WheelField>> ImagesOfRewards;  // field k is on top from 60k to 60k + 60 degrees
    int FullCirlces = 3;                           // few enough for suspense at the last pegs

    std::vector<Color> colors;     // move with the rewards, so that no field gives away the winner
    std::vector<Reward> _rewards;  // in the order of the fields
    WheelSpin spin;
    bool isPulledBack = false;  // a spin begins with a pull backwards
    float angle = 0, finalAngle = 0;
    float bend = 0;  // of the pointer, by the pegs it passes
};

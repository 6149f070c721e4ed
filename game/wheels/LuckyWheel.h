// A wheel with six rewards, for the menu and for stages; "base": "LuckyWheel" puts it on a screen.
//
// What it gives is drawn first, and then lies where the spin ends:
//     ListOfRewards = RewardsOf(SpinningWheelType::CoinAndSkill);
//     RewardIndexToGive = DrawReward(ListOfRewards, RewardIndexToGive);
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
    SpriteName Texture;  // its own picture; none: that of its kind
    int Ammount = 0;
    float Chance = 0;  // of 100
    std::shared_ptr<Skill> SkillReward;
};

// What the backend has put on a wheel, in its order.
std::vector<Reward> RewardsOf(SpinningWheelType type, int multiplier = 1);
// Its place in the list; `otherwise`, if the chances leave a rest.
int DrawReward(const std::vector<Reward>& rewards, int otherwise = 0);

// One sixth of a wheel.
class WheelField : public Component {
public:
    void Show(const Reward& reward, bool showText);
    Routine Flash();  // it has won

private:
    Ref<Image> Icon, Background, Outline;  // a ground for blueprints, and a light over the field
    Ref<Label> amount;
};

class LuckyWheel : public Component {
public:
    // Puts the won one where the spin will end, and the others behind it.
    void SetReawards(const std::vector<Reward>& rewards, int won, bool showText);
    void Spin();
    bool IsSpinning() const { return spin.IsRunning(); }
    const Reward* Won() const;  // what the pointer shows; null while nothing lies there

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void CheckContent(ContentReport& report) const override;
    void Turn();
    int FieldOnTop() const;

    Ref<Rect> SpinWheel, ArrowAnim;                // the pointer turns about its pivot
    std::vector<Ref<WheelField>> ImagesOfRewards;  // field k is on top from 60k to 60k + 60 degrees
    int FullCirlces = 3;                           // few enough to hope at the last pegs

    std::vector<Color> colors;  // go with the rewards: nobody shall know the won one by its field
    std::vector<Reward> _rewards;  // in the fields' order
    WheelSpin spin;
    bool isPulledBack = false;  // a spin begins against its way
    float angle = 0, finalAngle = 0;
    float bend = 0;  // of the pointer, by the pegs
};

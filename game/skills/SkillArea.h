// A card with a reel of skills that spins and stops at the one it offers.
#pragma once

#include "engine/Component.h"
#include "game/skills/EnumToSkillConverter.h"

class FlyingIcon;
class Image;
class Label;
class NewLevelUpScreen;
class Rect;

class SkillArea : public Component {
public:
    bool IsSlotAnimationFinished = false;

    void InitializeSkillToGet(const SkillToIcon& skill) { _offer = skill; }
    Skills SkillToGet() const { return _offer.SkillEnum; }
    virtual void StartSlotMove();
    virtual void OnClick() = 0;
    void Darken();  // until the next offer

protected:
    void OnCreate() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

    bool StartSlot = false;
    Ref<Label> SkillName;
    Ref<Image> _card;

private:
    void Stop();
    void ShowName(Skills skill);
    Routine Recoil();

    Ref<Rect> _reel;                                  // holds the icons, stacked from the bottom up
    int OffsetBetweenImages = 260;                    // points
    float MovementSpeed = 2000;                       // points a second
    float ChangeNameTextInterval = 0.07f;             // seconds
    float _recoilAmount = 34;                         // points
    float _recoilSpeedDown = 14, _recoilSpeedUp = 7;  // full movements per second
    Ref<Label> _description;                          // only on large cards

    std::vector<Ref<Image>> ImagesInRow;  // the last one shows the offer
    SkillToIcon _offer;
    float _untilNextName = 0;
};

class RegularLevelUpSkillArea : public SkillArea {
public:
    void OnClick() override;
};

// A card on the screen that gives several skills. When it is taken, its icon flies to a slot of its
// own.
class MultipleLevelUpSkillArea : public SkillArea {
public:
    void StartSlotMove() override;
    void OnClick() override;
    void Move(const SceneObject& target);

private:
    Routine StartLater();

    Ref<FlyingIcon> _icon;
    float _delay = 0;  // seconds until the reel starts
};

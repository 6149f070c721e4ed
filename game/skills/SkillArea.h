// A card with a reel of skills that spins and stops at the one it offers.
#pragma once

#include "engine/Component.h"
#include "game/skills/EnumToSkillConverter.h"

class Image;
class Label;
class Rect;

class SkillArea : public Component {
public:
    bool IsSlotAnimationFinished = false;

    void InitializeSkillToGet(const SkillToIcon& skill) { _offer = skill; }
    Skills SkillToGet() const { return _offer.SkillEnum; }
    void StartSlotMove();

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;
    virtual void OnStopped() {}

    Ref<Rect> _reel;  // holds the icons, one above the other

private:
    void Stop();
    void ShowName(Skills skill);

    std::vector<Ref<Image>> ImagesInRow;   // from below; the last one shows the offer
    int OffsetBetweenImages = 260;         // points
    float MovementSpeed = 2000;            // points a second
    float ChangeNameTextInterval = 0.07f;  // seconds
    Ref<Label> SkillName, _description;
    Ref<Image> _card;

    SkillToIcon _offer;
    bool StartSlot = false;
    float _untilNextName = 0;
};

class RegularLevelUpSkillArea : public SkillArea {
public:
    void OnClick();

private:
    void OnStopped() override;
    Routine Recoil();

    float _recoilAmount = 34;                         // points
    float _recoilSpeedDown = 14, _recoilSpeedUp = 7;  // whole ways a second
};

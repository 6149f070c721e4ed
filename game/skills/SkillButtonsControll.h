// No scene of the game uses this: the row of buttons of the older LevelUp. It scrolls past like a
// reel, slows down and stops with the offered skills in the middle.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

class Animator;
class Image;
class Label;
class LevelUp;
class TutorialRecomendedSkill;

struct SkillIconData {
    Ref<Image> SkillIcon, SkillType;  // the second one shows the skill's type
};

// Sets several texts to the font size of the smallest.
class FontAutoSizeControl : public Component {
public:
    void Initialize();

private:
    std::vector<Ref<Label>> _texts;
};

class SkillButtonsControll : public Component {
public:
    void InitAnimation();

    // Called by events of the clip "Open".
    void AnimationEvent_RecomendedSkillShow();
    void DisableAnimator();
    void PlaySound();
    void SetCanTap();

protected:
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void ShowFillers();
    void PutBack(const std::vector<Ref<SceneObject>>& buttons);
    Routine Spin();

    Ref<LevelUp> LevelUpScript;
    std::vector<Ref<SceneObject>> skillButtons;      // all, in their order on the reel
    std::vector<SkillIconData> fillerSkillButtons;   // only scroll past
    std::vector<Ref<SceneObject>> trueSkillButtons;  // the offers
    std::vector<Vector3> trueSkillPositions;         // of all buttons
    Ref<Animator> anim;
    Ref<SceneObject> startPoint, endPoint;  // where buttons enter and leave
    Ref<SceneObject> centerSkill, centerPoint;
    float speed = 4000, minSpeed = 500;  // points a second
    int revolutions = 3;
    std::vector<Ref<TutorialRecomendedSkill>> _TutorialRecomendedSkills;
};

// The icons of the skills that the hero has gained in this run. Touching one explains it.
#pragma once

#include <memory>
#include <vector>

#include "engine/Component.h"

class Image;
class Label;
class Skill;

class SkillUIControl : public Component {
public:
    static inline Ref<SkillUIControl> Instance;

    void UpdateUI(const std::vector<std::shared_ptr<Skill>>& skills);
    void Describe(int slot);
    void ShowHint();  // asks the player to touch an icon
    void Explain(const Skill& skill, const Image& icon);

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void ShowTexts(const std::string& name, const std::string& description);

    std::vector<Ref<Image>> _skillImages;  // children of their slots
    Ref<SceneObject> section;              // the icons and their title; hidden while there are none
    Ref<SceneObject> chosen;               // highlights the touched icon
    Ref<SceneObject> words;
    Ref<Label> skillName, skillDescription;

    std::vector<std::shared_ptr<Skill>> shown;
};

// The skills that the partner has gained.
class SkillUIControlMultiplayer : public Component {
public:
    void UpdateUI(const std::vector<std::shared_ptr<Skill>>& skillsToShow);
    void Describe(int slot);

private:
    std::vector<Ref<Image>> SkillImages;  // children of their slots

    std::vector<std::shared_ptr<Skill>> shown;
};

// The icons of the skills that the hero has gained in this run. A touch on one tells what it does.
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
    void Invite();  // to touch one
    void Explain(const Skill& skill, const Image& icon);

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void Tell(const std::string& name, const std::string& description);

    std::vector<Ref<Image>> _skillImages;  // below their slots
    Ref<SceneObject> section;              // with its title; away while there are none
    Ref<SceneObject> chosen;               // lies over the one that was touched
    Ref<SceneObject> words;
    Ref<Label> skillName, skillDescription;

    std::vector<std::shared_ptr<Skill>> shown;
};

// Those that the partner has gained.
class SkillUIControlMultiplayer : public Component {
public:
    void UpdateUI(const std::vector<std::shared_ptr<Skill>>& skillsToShow);
    void Describe(int slot);

private:
    std::vector<Ref<Image>> SkillImages;  // below their slots

    std::vector<std::shared_ptr<Skill>> shown;
};

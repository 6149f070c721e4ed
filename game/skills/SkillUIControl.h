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

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void Tell(const std::string& name, const std::string& description);

    std::vector<Ref<Image>> _skillImages;  // below their slots
    Ref<SceneObject> section;              // with its title; away while there are none
    Ref<SceneObject> chosen;               // lies over the one that was touched
    Ref<Label> skillName, skillDescription;

    std::vector<std::shared_ptr<Skill>> shown;
};

// Shows what each of three offered skills does.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

class Label;

struct SkillText {
    std::string Name, Description;
    Color NameColor;
};

class DescriptionText : public Component {
public:
    void SetTextData(const SkillText& text);
    void SetDescriptionText(const std::string& description);

private:
    Ref<Label> _skillNameText, _skillDescriptionText;
};

class DescriptionController : public Component {
public:
    void SetTextsData(const SkillText& first, const SkillText& second, const SkillText& third);
    void SetDescription(int slot, const std::string& text);

private:
    void CheckContent(ContentReport& report) const override;

    std::vector<Ref<DescriptionText>> _descriptionTexts;
};

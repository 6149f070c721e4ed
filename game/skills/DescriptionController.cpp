#include "game/skills/DescriptionController.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/canvas/Label.h"

DESCRIBE(DescriptionText, Component, _skillNameText, _skillDescriptionText)
DESCRIBE(DescriptionController, Component, _descriptionTexts)

// The name stays empty, as the skill's card already shows it.
void DescriptionText::SetTextData(const SkillText& text) {
    _skillNameText->color = text.NameColor;
    _skillNameText->SetText("");
    SetDescriptionText(text.Description);
}

void DescriptionText::SetDescriptionText(const std::string& description) {
    _skillDescriptionText->SetText(description);
}

void DescriptionController::CheckContent(ContentReport& report) const {
    report.Check(_descriptionTexts.size() >= 3, "_descriptionTexts needs three texts");
}

void DescriptionController::SetTextsData(const SkillText& first, const SkillText& second,
                                         const SkillText& third) {
    _descriptionTexts[0]->SetTextData(first);
    _descriptionTexts[1]->SetTextData(second);
    _descriptionTexts[2]->SetTextData(third);
}

void DescriptionController::SetDescription(int slot, const std::string& text) {
    _descriptionTexts.at(size_t(slot))->SetDescriptionText(text);
}

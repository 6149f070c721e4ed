#include "game/progression/board/TalentUINew.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/progression/UITalentNew.h"
#include "game/progression/board/TalentScreenControl.h"
#include "game/services/LocalizationController.h"
#include "game/skills/TalentManager.h"
#include "game/skills/Talents.h"

DESCRIBE_ENUM(TalentType, Regular, Special)
DESCRIBE(TalentUINew, BoardTalent, _talentType, _talentDescription, OnTalentClick)
DESCRIBE(TalentGroupTutorialClick, Button)

void TalentUINew::OnFrame() {
    BoardTalent::OnFrame();
    _icon->color.a = _isTalentSelected || IsTalentAcquired ? 1 : 0.6f;
    object->SetLocalScale(Vector3::One() * (_isTalentSelected ? 1.2f : 1));
    const std::string& word = LocalizationController::GetSingleText("Equipment_Level");
    _talentLevelText->SetText(OwnedLevel() > 0 ? Text(word, " ", OwnedLevel()) : word);
}

void TalentUINew::ShowInfo() {
    _talentDescription->TurnOn(TalentManager::ConvertEnumToTalent(_talentEnum)->Description());
}
void TalentUINew::HideInfo() {
    _talentDescription->TurnOff();
}

void TalentUINew::OnTalentClick() {
    TalentScreenControl::Instance->OnTalentClick(*this);
}

void TalentGroupTutorialClick::OnPointerClick(const PointerEvent& pointer) {
    Button::OnPointerClick(pointer);
    for (SceneObject* element : Touches::ElementsAt(pointer.position))
        if (element->Get<TalentUINew>()) return element->Get<Button>()->Click();
}

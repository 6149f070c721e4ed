#include "game/progression/UITalentNew.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/onboarding/MenuTutorialManagerFreedom.h"
#include "game/progression/NewTalentScreenControl.h"
#include "game/progression/TalentHightlighter.h"
#include "game/services/PopupManager.h"
#include "game/services/Utility.h"
#include "game/skills/TalentManager.h"
#include "game/skills/Talents.h"

DESCRIBE(TalentBackground, Component, _thisCanvasGroup, _text)
DESCRIBE(UITalentNew, Component, _talentEnum, _talentLevelText, _icon, TalentBackgroud, lock,
         OnTalentClick)

using GamesparksData::PlayerData;

void TalentBackground::TurnOn(const std::string& text) {
    _thisCanvasGroup->Show();
    _text->SetText(text);
}
void TalentBackground::TurnOff() {
    _thisCanvasGroup->Hide();
    _text->SetText("");
}

void UITalentNew::SetLevelText() {
    if (!IsSignedIn()) return;
    auto& talents = PlayerData.AcquiredTalents;
    auto owned =
        std::ranges::find(talents, _talentEnum, &GamesparksData::AcquiredTalents::TalentEnum);
    _talentLevelText->SetText(owned == talents.end() ? "" : Text("Lv.", owned->Level));
    lock->SetActive(owned == talents.end());
    ShowSide();
}

void UITalentNew::ShowSide() {
    _icon->object->SetActive(!isDescribed);
    if (isDescribed)
        TalentBackgroud->TurnOn(TalentManager::ConvertEnumToTalent(_talentEnum)->Description());
    else if (PlayerData.HasTalent(_talentEnum))
        TalentBackgroud->TurnOff();
    else
        TalentBackgroud->TurnOn("");
}

void UITalentNew::ShowDescription(bool isShown) {
    if (std::exchange(isDescribed, isShown) != isShown)
        CanvasMotion::TurnOver(*object, [this] { ShowSide(); });
}

void UITalentNew::OnTalentClick() {
    if (!TalentHightlighter::Instance->IsAnimationStarted)
        NewTalentScreenControl::Instance->OnTalentUIClick(isDescribed ? nullptr : this);
}

void UITalentNew::AcquireTalent() {
    if (!TalentManager::Instance().AddTalent(_talentEnum))  // the connection was just lost
        return PopupManager::Instance->ShowConnectionLostNotification();
    auto talent = TalentManager::ConvertEnumToTalent(_talentEnum);
    CoinAndDiamondScreen::Instance->Open(_icon->sprite, talent->Name(), talent->Description(), {},
                                         true);
    Utility::Delay(
        [] {
            if (auto& lessons = MenuTutorialManagerFreedom::Instance)
                lessons->Button_ActivateNextInstruction("ClickLevelUpInstruction");
        },
        1, this);
}

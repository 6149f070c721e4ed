#include "game/progression/TalentUpgradeButtonControl.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/progression/TalentHightlighter.h"
#include "game/services/LocalizationController.h"
#include "game/skills/TalentManager.h"

DESCRIBE(TalentUpgradeButtonControl, Component, _button, _costText, _reachNextLevelText)

void TalentUpgradeButtonControl::OnFrame() {
    if (!IsSignedIn()) return;
    bool hasPoint = TalentManager::HasUnspentPoint();
    _button->object->SetActive(hasPoint);
    int next = GamesparksData::PlayerData.Level + 1;
    bool hasNextLevel = GamesparksData::UserLevelUpParametersGS.contains(next);
    _reachNextLevelText->object->Parent()->SetActive(!hasPoint && hasNextLevel);
    _button->isInteractable =
        !TalentHightlighter::Instance->IsAnimationStarted && !TalentManager::IsBuying();
    std::optional<int> price = TalentManager::NextPrice();
    _costText->SetText(price ? Text("x", *price) : "");
    auto text = LocalizationController::GetSingleText;
    _reachNextLevelText->SetText(
        Text(text("Talent_Reach_Level"), " ", next, " ", text("Talent_To_Upgrade")));
}

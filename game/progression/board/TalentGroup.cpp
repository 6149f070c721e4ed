#include "game/progression/board/TalentGroup.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"
#include "game/progression/board/TalentScreenControl.h"
#include "game/progression/board/TalentUINew.h"

DESCRIBE(TalentGroup, Component)

void TalentGroup::OnCreate() {
    for (TalentUINew* tile : object->GetAllInChildren<TalentUINew>())
        _talentsInGroup.push_back(tile);
    _thisCanvasGroup = object->Get<CanvasGroup>();
    _thisCanvasGroup->Hide();
    _thisCanvasGroup->opacity = 0.2f;
}

void TalentGroup::ActivateTalentGroup() {
    IsTalentGroupActive = true;
    _thisCanvasGroup->isInteractable = _thisCanvasGroup->blocksTouches = true;
}
void TalentGroup::ActivateTalentGroupGamesparks() {
    ActivateTalentGroup();
    _thisCanvasGroup->opacity = Visibility();
}

void TalentGroup::OnFrame() {
    Opacity& opacity = _thisCanvasGroup->opacity;
    if (IsTalentGroupActive) opacity = BoardTalent::Fade(opacity, Visibility());
}

// Rows far down the view are faint.
float TalentGroup::Visibility() const {
    const TalentScreenControl& board = *TalentScreenControl::Instance;
    float below = -board.FadeBoundary->ToLocal(object->Position()).y;
    return 1 - std::max(below, 0.0f) * 0.5f / board.MaxFadeOffset;
}

bool TalentGroup::AreAllTalentsInGroupUnlocked() const {
    return std::ranges::all_of(_talentsInGroup, &TalentUINew::IsTalentAcquired);
}

// Selects the special talent; otherwise the second one, or else the first one not yet acquired.
void TalentGroup::SelectTalentFromGroup() {
    auto& tiles = _talentsInGroup;
    auto chosen = std::ranges::find_if(tiles, &TalentUINew::IsSpecial);
    if (chosen == tiles.end() && !tiles.at(1)->IsTalentAcquired) chosen = tiles.begin() + 1;
    if (chosen == tiles.end())
        chosen = std::ranges::find(tiles, false, &TalentUINew::IsTalentAcquired);
    if (chosen != tiles.end()) TalentScreenControl::Instance->Select(**chosen);
}

#include "game/progression/board/TalentUI.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"

DESCRIBE(TalentConnection, Component, _activeConnection)
DESCRIBE(TalentUI, BoardTalent, IsLocked, Neighbours, ConnectionsToNeighbours,
         SetTalentAquiredImage, ActivateConnectionsToNeighbours, ResetTalent)

void TalentConnection::OnFrame() {
    Opacity& lineOpacity = _activeConnection->opacity;
    lineOpacity = BoardTalent::Fade(lineOpacity, _isConnectionActive ? 1 : 0);
}

void TalentUI::OnFrame() {
    BoardTalent::OnFrame();
    _icon->color.a = Fade(_icon->color.a, IsLocked ? 0.2f : 1);
    for (auto& text : {_talentNameText, _talentLevelText})
        text->color.a = Fade(text->color.a, IsLocked ? 0.4f : 1);
    _talentLevelText->SetText(OwnedLevel() > 0 ? Text("Level ", OwnedLevel()) : "Level");
}

void TalentUI::ActivateConnectionsToNeighbours() {
    for (auto& connection : ConnectionsToNeighbours) connection->ActivateConnection();
    for (auto& neighbour : Neighbours) neighbour->IsLocked = false;
}

void TalentUI::ResetTalent() {
    _isTalentSelected = IsTalentAcquired = false;
    _selectedTalentIndicator->opacity = _acquiredTalentImage->opacity = 0;
    _icon->color.a = 1;
    IsLocked = true;
    for (auto& connection : ConnectionsToNeighbours) connection->DeactivateConnection();
}

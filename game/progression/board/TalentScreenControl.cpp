#include "game/progression/board/TalentScreenControl.h"

#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/menu/ManualScroll.h"
#include "game/menu/NavigationControl.h"
#include "game/progression/board/TalentGroup.h"
#include "game/progression/board/TalentUINew.h"
#include "game/services/Utility.h"
#include "game/skills/TalentManager.h"
#include "game/skills/Talents.h"

DESCRIBE(TalentScreenControl, Component, ExcludedTalentsFromFirstGroup, FadeBoundary, MaxFadeOffset,
         _talentScreens, regularTalents, specialTalents, _manualScroll, AcquireTalent)

using Codes = GamesparksShortCodes;
using GamesparksData::PlayerData;
using GamesparksData::TalentLayoutData;

void TalentScreenControl::OnCreate() {
    if (!Instance) Instance = this;
    for (TalentGroup* group : object->GetAllInChildren<TalentGroup>())
        _talentGroups.push_back(group);
    for (TalentUINew* tile : object->GetAllInChildren<TalentUINew>()) {
        _allTalentUI.push_back(tile);
        tile->ID = int(_allTalentUI.size());
    }
}

void TalentScreenControl::OnFirstFrame() {
    if (!IsSignedIn()) return;
    if (PlayerData.TalentLayout.empty()) LayOut();
    ShowLayout();
    OpenGroups();
    ScrollToLastActiveTalentGroup();
    if (NavigationControl::Instance)
        NavigationControl::Instance->OnActiveScreenChange.Add(
            this, &TalentScreenControl::ScrollToLastActiveTalentGroup);
}

// ---- Layout ----

// Only the sections after the first are random. No section has a talent twice.
void TalentScreenControl::LayOut() {
    using enum Talents;
    std::vector regular{
        Attack, MaxHP, LevelUpHeal, AttackSpeed, Recover, EnhanceEquipment, CollisionResistance};
    std::vector special{MovementSpeed};
    std::vector<TalentLayoutData> layout;
    for (auto& section : _talentScreens) {
        size_t regularTiles = 0, specialTiles = 0;
        for (TalentUINew* tile : section->GetAllInChildren<TalentUINew>()) {
            Talents talent =
                tile->IsSpecial() ? special.at(specialTiles++) : regular.at(regularTiles++);
            layout.push_back({int(talent), tile->ID});
        }
        regular = regularTalents;
        special = specialTalents;
        Chance().Shuffle(regular);
        Chance().Shuffle(special);
    }
    MoveExcludedTalents(layout);
    GamesparksManager::Instance.LogEventRequest(Codes::S_DT_SAVE_TALENT_LAYOUT,
                                                Codes::E_LAYOUT_DATA, WriteField(layout).Write());
    PlayerData.TalentLayout = std::move(layout);
}

void TalentScreenControl::MoveExcludedTalents(std::vector<TalentLayoutData>& layout) const {
    auto isExcluded = [&](const TalentLayoutData& entry) {
        return std::ranges::count(ExcludedTalentsFromFirstGroup, Talents(entry.TalentEnum)) > 0;
    };
    for (TalentLayoutData& entry : layout) {
        if (entry.TalentUIID > 3 || !isExcluded(entry)) continue;
        auto other = std::ranges::find_if(layout, [&](const TalentLayoutData& later) {
            return later.TalentUIID > 3 && later.TalentUIID <= 9 && !isExcluded(later) &&
                   !FindTile(later.TalentUIID)->IsSpecial();
        });
        if (other != layout.end()) std::swap(entry.TalentEnum, other->TalentEnum);
    }
}

// Returns null for an unknown ID: the stored layout may be older than this board.
TalentUINew* TalentScreenControl::FindTile(int id) const {
    auto found = std::ranges::find(_allTalentUI, id, &TalentUINew::ID);
    return found == _allTalentUI.end() ? nullptr : found->Get();
}

void TalentScreenControl::ShowLayout() {
    for (auto& entry : PlayerData.TalentLayout)
        if (TalentUINew* tile = FindTile(entry.TalentUIID);
            tile && TalentManager::ConvertEnumToTalent(Talents(entry.TalentEnum)))
            tile->SetTalentData(Talents(entry.TalentEnum));
    for (auto& owned : PlayerData.AcquiredTalents)
        for (int id : owned.TalentUI)
            if (TalentUINew* tile = FindTile(id)) {
                tile->IsTalentAcquired = true;
                tile->object->GetInParents<TalentGroup>()->ActivateTalentGroupGamesparks();
            }
}

// ---- Opening rows ----

// Opens the first row, and each row below a complete one.
void TalentScreenControl::OpenGroups() {
    bool isNext = true;
    for (auto& group : _talentGroups) {
        if (isNext) group->ActivateTalentGroup();
        isNext = group->AreAllTalentsInGroupUnlocked();
    }
    if (TalentGroup* group = FindLastActiveTalentGroup()) group->SelectTalentFromGroup();
}

TalentGroup* TalentScreenControl::FindLastActiveTalentGroup() const {
    auto found = std::ranges::find_if(_talentGroups, [](auto& group) {
        return group->IsTalentGroupActive && !group->AreAllTalentsInGroupUnlocked();
    });
    return found == _talentGroups.end() ? nullptr : found->Get();
}

void TalentScreenControl::ScrollToLastActiveTalentGroup() {
    if (TalentGroup* group = FindLastActiveTalentGroup()) _manualScroll->ScrollTo(*group->object);
}

// ---- Taps ----

void TalentScreenControl::OnTalentClick(TalentUINew& tile) {
    if (_infoOnTalent) _infoOnTalent->HideInfo();
    _infoOnTalent = &tile;
    tile.ShowInfo();
    if (!tile.IsTalentAcquired) Select(tile);
}

void TalentScreenControl::Select(TalentUINew& tile) {
    if (SelectedTalent) SelectedTalent->DeselectTalent();
    SelectedTalent = &tile;
    tile.SelectTalent();
}

void TalentScreenControl::AcquireTalent() {
    if (!SelectedTalent || SelectedTalent->IsTalentAcquired) return;
    TalentUINew& tile = *SelectedTalent;
    auto talent = TalentManager::ConvertEnumToTalent(tile.GetTalentEnum());
    CoinAndDiamondScreen::Instance->Open(tile.GetTalentIcon(), talent->Name(),
                                         talent->Description(), {}, true);
    tile.HideInfo();
    tile.DeselectTalent();
    tile.IsTalentAcquired = true;
    auto* group = tile.object->GetInParents<TalentGroup>();
    if (!group->AreAllTalentsInGroupUnlocked()) return group->SelectTalentFromGroup();
    OpenGroups();
    Utility::Delay([this] { ScrollToLastActiveTalentGroup(); }, 1, this);
}

#include "game/progression/NewTalentScreenControl.h"

#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "game/backend/GamesparksData.h"
#include "game/menu/NavigationControl.h"
#include "game/progression/TalentHightlighter.h"
#include "game/progression/UITalentNew.h"
#include "game/services/InGameEvents.h"

DESCRIBE(NewTalentScreenControl, Component)

using GamesparksData::PlayerData;

void NewTalentScreenControl::OnCreate() {
    if (!Instance) Instance = this;
    InGameEvents::OnTalentUpgraded.Add(this, &NewTalentScreenControl::TalentUpgraded);
    for (UITalentNew* tile : object->GetAllInChildren<UITalentNew>()) _talentImages.push_back(tile);
}

void NewTalentScreenControl::OnFirstFrame() {
    if (NavigationControl::Instance)
        NavigationControl::Instance->OnActiveScreenChange.Add(this,
                                                              &NewTalentScreenControl::TurnBack);
}

void NewTalentScreenControl::OnTalentUIClick(UITalentNew* clicked) {
    for (auto& tile : _talentImages) tile->ShowDescription(tile.Get() == clicked);
}

void NewTalentScreenControl::TalentUpgraded(int) {
    for (auto& tile : _talentImages) tile->SetLevelText();
}

void NewTalentScreenControl::AcquireTalent() {
    UITalentNew* target = DrawTile();
    if (!target) return;
    TurnBack();
    TalentHightlighter::Instance->StartHighlightAnim(*target);
}

// Those that gain by a further level and have not got far ahead of the others.
static std::vector<Talents> TalentsToRaise() {
    constexpr int lead = 2;  // levels
    std::vector<GamesparksData::AcquiredTalents> owned = PlayerData.AcquiredTalents;
    std::erase_if(owned, [](auto& talent) {
        auto row = GamesparksData::TalentDataGS.find(talent.TalentID);
        return row == GamesparksData::TalentDataGS.end() || row->second.IncreasePerLevel <= 0;
    });
    std::vector<Talents> found;
    for (auto& talent : owned)
        if (std::ranges::all_of(owned,
                                [&](auto& other) { return talent.Level <= other.Level + lead; }))
            found.push_back(talent.TalentEnum);
    return found;
}

// The first one opens the secondary attack. Then come the missing ones, and only then levels.
// Patience does nothing: it waits until all others are there.
static std::vector<Talents> Candidates(const std::vector<Ref<UITalentNew>>& tiles) {
    if (PlayerData.AcquiredTalents.empty()) return {Talents::SecondaryAttackPower};
    std::vector<Talents> missing;
    for (auto& tile : tiles)
        if (!PlayerData.HasTalent(tile->TalentEnum())) missing.push_back(tile->TalentEnum());
    if (missing.size() > 1) std::erase(missing, Talents::TimeReward);
    return missing.empty() ? TalentsToRaise() : missing;
}

UITalentNew* NewTalentScreenControl::DrawTile() const {
    std::vector<Talents> candidates = Candidates(_talentImages);
    if (candidates.empty()) return nullptr;
    auto found = std::ranges::find(_talentImages, Chance().Pick(candidates),
                                   [](auto& tile) { return tile->TalentEnum(); });
    return found == _talentImages.end() ? nullptr : found->Get();
}

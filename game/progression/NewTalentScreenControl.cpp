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
        NavigationControl::Instance->OnActiveScreenChange.Add(
            this, &NewTalentScreenControl::HideDescriptions);
}

void NewTalentScreenControl::OnTalentUIClick(UITalentNew* clicked) {
    for (auto& tile : _talentImages) tile->ShowDescription(tile.Get() == clicked);
}

void NewTalentScreenControl::TalentUpgraded(int) {
    for (auto& tile : _talentImages) tile->SetLevelText();
}

void NewTalentScreenControl::AcquireTalent() {
    UITalentNew* target = PickTile();
    if (!target) return;
    HideDescriptions();
    TalentHightlighter::Instance->StartHighlightAnim(*target);
}

// Returns owned talents that benefit from another level and aren't too far ahead of the others.
static std::vector<Talents> UpgradableTalents() {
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

// The first talent unlocks the secondary attack. Then come all missing talents, and only then
// further levels. TimeReward has no effect, so it comes last among the missing ones.
static std::vector<Talents> Candidates(const std::vector<Ref<UITalentNew>>& tiles) {
    if (PlayerData.AcquiredTalents.empty()) return {Talents::SecondaryAttackPower};
    std::vector<Talents> missing;
    for (auto& tile : tiles)
        if (!PlayerData.HasTalent(tile->TalentEnum())) missing.push_back(tile->TalentEnum());
    if (missing.size() > 1) std::erase(missing, Talents::TimeReward);
    return missing.empty() ? UpgradableTalents() : missing;
}

UITalentNew* NewTalentScreenControl::PickTile() const {
    std::vector<Talents> candidates = Candidates(_talentImages);
    if (candidates.empty()) return nullptr;
    auto found = std::ranges::find(_talentImages, Chance().Pick(candidates),
                                   [](auto& tile) { return tile->TalentEnum(); });
    return found == _talentImages.end() ? nullptr : found->Get();
}

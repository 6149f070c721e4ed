#include "game/progression/TalentManager.h"

#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"

using Codes = GamesparksShortCodes;
using GamesparksData::PlayerData;

static constexpr int TalentIds[] = {3, 2, 1, 4, 5, 6, 7, 8, 9, 12, 13, 14};  // in Talents' order

int TalentManager::OwnedLevels() {
    int levels = 0;
    for (const auto& talent : PlayerData.AcquiredTalents) levels += talent.Level;
    return levels;
}

std::optional<int> TalentManager::NextPrice() {
    auto& costs = GamesparksData::TalentLevelCostParametersGS;
    auto next = costs.find(OwnedLevels() + 1);
    return next == costs.end() ? std::nullopt : std::optional(next->second.Price);
}

void TalentManager::AddTalent(Talents talent) {
    LastAddedTalent = TalentIds[int(talent)];
    bool isOwned = PlayerData.HasTalent(talent);
    Json data{{Codes::P_TALENT_ENUM, int(talent)}};
    if (!isOwned) data[Codes::P_TALENT_ID] = LastAddedTalent;
    GamesparksManager::Instance.LogEventRequest(
        isOwned ? Codes::S_DT_LEVEL_UP_TALENT : Codes::S_DT_ADD_TALENT, Codes::E_TALENT_DATA,
        std::move(data), GamesparksData::UserData::AcquiredTalentChangeResponse);
}

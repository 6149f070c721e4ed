#include "game/skills/TalentManager.h"

#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/services/InGameEvents.h"
#include "game/services/UINotification.h"
#include "game/skills/Talents.h"

using Codes = GamesparksShortCodes;
using GamesparksData::PlayerData;

int TalentManager::OwnedLevels() {
    int levels = 0;
    for (const auto& talent : PlayerData.AcquiredTalents) levels += talent.Level;
    return levels;
}

bool TalentManager::HasUnspentPoint() {
    return IsSignedIn() && OwnedLevels() < PlayerData.Level;
}

std::optional<int> TalentManager::NextPrice() {
    auto& costs = GamesparksData::TalentLevelCostParametersGS;
    auto next = costs.find(OwnedLevels() + 1);
    return next == costs.end() ? std::nullopt : std::optional(next->second.Price);
}

static constexpr const char* Purchase = "TALENT";

bool TalentManager::IsBuying() {
    return GamesparksCommonRequests::IsBuying(Purchase);
}

static void AcquiredTalentChangeResponse(const BackendReply& reply) {
    if (IsError(reply, "AcquiredTalentChangeResponse: ")) return;
    PlayerData.Coins = GetRequired(ResponseOf(reply), "Coins").Int();
    PlayerData.AcquiredTalents = ReadList<GamesparksData::AcquiredTalents>(
        GetRequired(ResponseOf(reply), "AcquiredTalents"));
    UINotification::RefreshAll();
    InGameEvents::TalentUpgraded(TalentManager::Instance().LastAddedTalent);
}

bool TalentManager::AddTalent(Talents talent) {
    auto handler = GamesparksCommonRequests::BeginPurchase(Purchase, AcquiredTalentChangeResponse);
    if (!handler) return false;
    LastAddedTalent = ConvertEnumToTalent(talent)->ID;
    bool isOwned = PlayerData.HasTalent(talent);
    Json data{{Codes::P_TALENT_ENUM, int(talent)}};
    if (!isOwned) data[Codes::P_TALENT_ID] = LastAddedTalent;
    GamesparksManager::Instance.LogEventRequest(
        isOwned ? Codes::S_DT_LEVEL_UP_TALENT : Codes::S_DT_ADD_TALENT, Codes::E_TALENT_DATA,
        std::move(data), std::move(handler));
    return true;
}

template <class T>
static std::unique_ptr<Talent> Make() {
    return std::make_unique<T>();
}

static constexpr std::unique_ptr<Talent> (*talentFactories[])() = {
    // in the order of `Talents`
    Make<MaxHPTalent>,
    Make<AttackTalent>,
    Make<RecoverTalent>,
    Make<CollisionResistanceTalent>,
    Make<AttackSpeedTalent>,
    Make<LevelUpHealTalent>,
    Make<EnhanceEquipmentTalent>,
    Make<TimeRewardTalent>,
    Make<GloryTalent>,
    Make<MovementSpeedTalent>,
    Make<SecondaryAttackPowerTalent>,
    Make<SecondaryAttackChargeTalent>,
};

std::unique_ptr<Talent> TalentManager::ConvertEnumToTalent(Talents talent) {
    auto index = size_t(talent);
    return index < std::size(talentFactories) ? talentFactories[index]() : nullptr;
}

void TalentManager::ActivateTalents(bool activate) const {
    if (!activate || !IsSignedIn()) return;
    for (const auto& owned : PlayerData.AcquiredTalents)
        if (auto talent = ConvertEnumToTalent(owned.TalentEnum);
            talent && owned.TalentEnum != Talents::Glory)
            talent->Activate();
}

std::unique_ptr<Talent> TalentManager::GetGloryTalent() const {
    if (!IsSignedIn() || !PlayerData.HasTalent(Talents::Glory)) return nullptr;
    return ConvertEnumToTalent(Talents::Glory);
}
